// The canvas library's types promise functions that only a browser has. Each one that the phone's code uses is looked up in the
// library's native sources here.
import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import ts from 'typescript-5'; // the project's own has no interface for programs

const root = fileURLToPath(new URL('../..', import.meta.url));
const skia = join(root, 'node_modules/@shopify/react-native-skia');
const api = join(skia, 'cpp/api');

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

/** Whether a member that the types declare is missing on a phone. */
function isMissing(member) {
  const owner = classOf(member.parent?.name?.text ?? member.parent?.parent?.name?.text ?? '');
  return owner !== undefined && !offered.get(owner).has(member.name.text);
}

/** The names of all that are missing: only code that has one of them is worth a look at its types, which takes long. */
const suspicious = new Set();
for (const name of readdirSync(join(skia, 'lib/typescript'), { recursive: true }).filter((each) => each.endsWith('.d.ts'))) {
  const visit = (node) => {
    if ((ts.isTypeElement(node) || ts.isClassElement(node)) && node.name && isMissing(node)) suspicious.add(node.name.text);
    ts.forEachChild(node, visit);
  };
  visit(ts.createSourceFile(name, readFileSync(join(skia, 'lib/typescript', name), 'utf8'), ts.ScriptTarget.Latest, true));
}

const { config } = ts.readConfigFile(join(root, 'tsconfig.json'), ts.sys.readFile);
const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, root);
const pattern = new RegExp(`\\.\\s*(${[...suspicious].join('|')})\\b`);
const ours = fileNames
  .filter((name) => name.startsWith(join(root, 'src')) && !/\.(web|test|testing)\.tsx?$/.test(name))
  .filter((name) => pattern.test(readFileSync(name, 'utf8')));
const program = ts.createProgram(ours, { ...options, noEmit: true, skipLibCheck: true });
const checker = program.getTypeChecker();

const faults = [];
for (const name of ours) {
  const file = program.getSourceFile(name);
  const visit = (node) => {
    if (ts.isPropertyAccessExpression(node) && suspicious.has(node.name.text)) look(node, file);
    ts.forEachChild(node, visit);
  };
  visit(file);
}

function look(node, file) {
  const [declared] = checker.getSymbolAtLocation(node.name)?.declarations ?? [];
  if (!declared?.getSourceFile().fileName.includes('react-native-skia') || ts.isEnumMember(declared) || !isMissing(declared)) return;
  const { line } = file.getLineAndCharacterOfPosition(node.getStart());
  faults.push(`${relative(process.cwd(), file.fileName)}:${line + 1} ${node.name.text} is not there on a phone`);
}

if (faults.length) {
  console.error(faults.join('\n'));
  process.exitCode = 1;
}
