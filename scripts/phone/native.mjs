// The canvas library's types promise functions that only a browser has. Each one that the phone's code uses is looked up in the
// library's native sources here.
import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import ts from 'typescript-5'; // the project's own has no interface for programs

const root = fileURLToPath(new URL('../..', import.meta.url));
const api = join(root, 'node_modules/@shopify/react-native-skia/cpp/api');

/** What each native class offers, by the class. */
const offered = new Map();
const offer = (owner, name) => offered.set(owner, (offered.get(owner) ?? new Set()).add(name));
for (const file of readdirSync(api).filter((name) => name.endsWith('.h'))) {
  const text = readFileSync(join(api, file), 'utf8');
  for (const [, owner, name] of text.matchAll(/JSI_EXPORT_(?:FUNC|PROP_GET)\(\s*(\w+)\s*,\s*(\w+)\s*\)/g)) offer(owner, name);
  if (file !== 'JsiSkApi.h') continue;
  for (const [, name] of text.matchAll(/install(?:Function|ReadonlyProperty)\(\s*"(\w+)"/g)) offer('JsiSkApi', name);
}

/** Types whose native class has another name. */
const RENAMED = { Skia: 'JsiSkApi', SkHostRect: 'JsiSkRect' };
const classOf = (type) =>
  [RENAMED[type], `Jsi${type}`, `JsiSk${type}`, `JsiSk${type.replace(/^Sk/, '')}`, `JsiSk${type.replace(/Factory$/, '')}Factory`].find(
    (name) => offered.has(name),
  );

const { config } = ts.readConfigFile(join(root, 'tsconfig.json'), ts.sys.readFile);
const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, root);
const ours = fileNames.filter((name) => name.startsWith(join(root, 'src')) && !/\.(web|test|testing)\.tsx?$/.test(name));
const program = ts.createProgram(ours, { ...options, noEmit: true, skipLibCheck: true });
const checker = program.getTypeChecker();

const faults = [];
for (const name of ours) {
  const file = program.getSourceFile(name);
  const visit = (node) => {
    if (ts.isPropertyAccessExpression(node)) look(node, file);
    ts.forEachChild(node, visit);
  };
  visit(file);
}

function look(node, file) {
  const [declared] = checker.getSymbolAtLocation(node.name)?.declarations ?? [];
  if (!declared || ts.isEnumMember(declared) || !declared.getSourceFile().fileName.includes('react-native-skia')) return;
  const owner = classOf(declared.parent?.name?.text ?? declared.parent?.parent?.name?.text ?? '');
  if (!owner || offered.get(owner).has(node.name.text)) return;
  const { line } = file.getLineAndCharacterOfPosition(node.getStart());
  faults.push(`${relative(process.cwd(), file.fileName)}:${line + 1} ${node.name.text} is not there on a phone`);
}

if (faults.length) {
  console.error(faults.join('\n'));
  process.exitCode = 1;
}
