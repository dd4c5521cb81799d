// Finds worklets that work in a browser and fail on a phone. In a browser they share the thread of the app; on a phone they run
// on the UI thread, which has nothing but copies of what they use: a function there is callable only if it is a worklet too, and
// a change on one side is never seen on the other.
//
// What cannot be told from the text alone is taken to be right. Another folder than src can be named.
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { runInNewContext } from 'node:vm';
import { parseSync, traverse } from '@babel/core';
import { cached } from './phone/cache.mjs';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
const src = process.argv[2] ?? join(root, 'src');

/** Calls that run the arguments at these places on the UI thread. Of functions written there the Babel plugin makes worklets. */
const RUNS_ON_UI = {
  __proto__: null,
  useFrameCallback: [0],
  useAnimatedStyle: [0],
  useAnimatedProps: [0],
  useDerivedValue: [0],
  useAnimatedScrollHandler: [0],
  useAnimatedReaction: [0, 1],
  withTiming: [2],
  withSpring: [2],
  withDecay: [1],
  withRepeat: [3],
  runOnUI: [0],
  scheduleOnUI: [0],
  runOnUISync: [0],
  runOnUIAsync: [0],
  withCallback: [0],
};
/** Of these the plugin makes no worklets. */
const TAKES_WORKLETS = { __proto__: null, startMapper: [0], modify: [0] };
const GESTURE_EVENT = /^on(Begin|Start|End|Finalize|Update|Change|Touches(Down|Move|Up|Cancelled))$/;

const GLOBALS = new Set([
  ...runInNewContext('Object.getOwnPropertyNames(globalThis)'),
  ...['arguments', 'console', 'global', 'performance', 'queueMicrotask', '__DEV__', '_WORKLET'],
  ...['requestAnimationFrame', 'cancelAnimationFrame', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
]);
const COPIED = /^(Map|Set|RegExp|Array|Object|ArrayBuffer|DataView|\w*Error|(Big)?(Ui|I)nt\d+(Clamped)?Array|Float\d+Array)$/;
const CHANGING = /^(push|pop|shift|unshift|splice|sort|reverse|fill|copyWithin|set|add|delete|clear)$/;
const CALLING = /^(map|flatMap|forEach|filter|reduce|reduceRight|some|every|find|findIndex|findLast|findLastIndex|sort|from|replace)$/;
/** Packages with worklets of their own. Functions of all others belong to the script thread. */
const WITH_WORKLETS = /^(react-native-(reanimated|worklets|gesture-handler)|@shopify\/react-native-skia)$/;

const faults = new Set();

function report(path, text) {
  const { line, column } = path.node.loc.start;
  faults.add(`${relative(process.cwd(), fileOf(path))}:${line}:${column + 1} ${text}`);
}

// --- Files -------------------------------------------------------------------------------------------------------------------

const texts = new Map(
  readdirSync(src, { recursive: true })
    .filter((name) => /\.tsx?$/.test(name) && !/\.(web|test|testing|d)\.tsx?$/.test(name))
    .map((name) => join(src, name))
    .map((file) => [file, readFileSync(file, 'utf8')]),
);
const programs = new Map();
const worklets = new WeakSet();

/** The parsed file, whose worklets are known from then on. */
function load(file) {
  if (!programs.has(file)) {
    const plugins = file.endsWith('.ts') ? ['typescript'] : ['typescript', 'jsx'];
    const text = texts.get(file) ?? readFileSync(file, 'utf8');
    const ast = parseSync(text, { filename: file, babelrc: false, configFile: false, parserOpts: { plugins } });
    const calls = [];
    traverse(ast, {
      Program(path) {
        programs.set(file, path);
        path.setData('file', file);
      },
      Function(path) {
        if (path.node.body.directives?.some(({ value }) => value.value === 'worklet')) worklets.add(path.node);
      },
      CallExpression(call) {
        markCallbacks(call);
        calls.push(call);
      },
      JSXOpeningElement: (element) => void calls.push(element),
    });
    programs.get(file).setData('calls', calls);
  }
  return programs.get(file);
}

const fileOf = (path) => path.scope.getProgramParent().path.getData('file');
/** The same for a place whenever its file is parsed. */
const idOf = (path) => `${fileOf(path)}:${path.node.start}-${path.node.end}`;

function markCallbacks(call) {
  const name = nameOf(call.get('callee'));
  const places = RUNS_ON_UI[name] ?? (isGestureEvent(call) ? [0] : []);
  for (const arg of argumentsAt(call, places)) {
    const object = name === 'useAnimatedScrollHandler' && arg.isObjectExpression();
    const found = object ? arg.get('properties').map((each) => (each.isObjectMethod() ? each : each.get('value'))) : [written(arg)];
    for (const fn of found) if (fn?.isFunction()) worklets.add(fn.node);
  }
}

const argumentsAt = (call, places) => call.get('arguments').filter((_, place) => places.includes(place));

/** The function that a name stands for within its file. */
function written(path) {
  if (!path.isIdentifier()) return path;
  const binding = path.scope.getBinding(path.node.name);
  if (binding?.path.isVariableDeclarator() && binding.constant) return written(binding.path.get('init'));
  return binding?.path;
}

function isGestureEvent(call) {
  if (!GESTURE_EVENT.test(nameOf(call.get('callee')))) return false;
  let top = call;
  while (top.parentPath.isMemberExpression() && top.parentPath.parentPath.isCallExpression()) top = top.parentPath.parentPath;
  for (let link = top; link.isCallExpression(); link = link.get('callee.object')) {
    if (nameOf(link.get('callee')) === 'runOnJS') return false;
    if (link.get('callee.object').isIdentifier({ name: 'Gesture' })) return true;
  }
  return false;
}

const nameOf = (callee) =>
  callee.isMemberExpression() || callee.isOptionalMemberExpression() ? callee.node.property.name : callee.node.name;

const ENDINGS = [
  '',
  '.android.tsx',
  '.android.ts',
  '.native.tsx',
  '.native.ts',
  '.tsx',
  '.ts',
  '.js',
  '/index.tsx',
  '/index.ts',
  '/index.js',
];
const modules = new Map();

/** Where the phone finds a module; nothing for packages without worklets. */
function resolve(from, source) {
  const place = placeOf(from, source);
  if (place && !modules.has(place)) {
    const files = ENDINGS.map((ending) => place + ending);
    modules.set(
      place,
      files.find((file) => texts.has(file) || (existsSync(file) && statSync(file).isFile())),
    );
  }
  return modules.get(place);
}

function placeOf(from, source) {
  if (source.endsWith('.json')) return;
  if (source.startsWith('.')) return join(dirname(from), source);
  if (source.startsWith('@/')) return join(src, source.slice(2));
  return WITH_WORKLETS.test(source) ? join(root, 'node_modules', source, 'src/index') : undefined;
}

// --- Where a value comes from ------------------------------------------------------------------------------------------------

const underWay = new Set();
const known = new WeakMap();
let rounds = 0;

/** The places in the code that make the value: functions, objects, calls; none where that cannot be told. */
function origins(path) {
  if (!path?.node) return [];
  if (underWay.has(path.node)) {
    rounds++;
    return [];
  }
  const before = rounds;
  const found = known.get(path.node) ?? search(path);
  if (rounds === before) known.set(path.node, found); // else it lacks what is still being searched
  return found;
}

function search(path) {
  underWay.add(path.node);
  try {
    if (path.isIdentifier() || path.isJSXIdentifier()) return fromBinding(path.scope.getBinding(path.node.name));
    if (path.isTSAsExpression() || path.isTSSatisfiesExpression() || path.isTSNonNullExpression()) return origins(path.get('expression'));
    if (path.isConditionalExpression()) return [...origins(path.get('consequent')), ...origins(path.get('alternate'))];
    if (path.isLogicalExpression()) return [...origins(path.get('left')), ...origins(path.get('right'))];
    if (path.isMemberExpression() || path.isOptionalMemberExpression()) {
      const { computed, property } = path.node;
      return pick(origins(path.get('object')), computed ? property.value : property.name);
    }
    if (path.isCallExpression()) return fromCall(path);
    return [{ path }];
  } finally {
    underWay.delete(path.node);
  }
}

function fromBinding(binding) {
  if (!binding) return [];
  const { path, identifier } = binding;
  if (path.isImportSpecifier() || path.isImportDefaultSpecifier()) {
    const file = resolve(fileOf(path), path.parent.source.value);
    return file ? exported(file, path.node.imported?.name ?? 'default') : [{ path, foreign: true }];
  }
  if (path.isImportNamespaceSpecifier()) return [{ path, foreign: !resolve(fileOf(path), path.parent.source.value) }];
  if (path.isFunctionDeclaration() || path.isClassDeclaration()) return [{ path }];
  if (path.isVariableDeclarator() && binding.constant) {
    return keysTo(path.node.id, identifier).reduce(pick, origins(path.get('init')));
  }
  if (binding.kind === 'param' && typeof path.key === 'number') {
    return keysTo(path.node, identifier).reduce(pick, [{ path, param: { fn: path.parentPath, place: path.key, keys: [] } }]);
  }
  return [];
}

/** The way into a pattern like `{ a: [, b] }`: a, 1. */
function keysTo(pattern, identifier) {
  if (pattern === identifier) return [];
  if (pattern?.type === 'AssignmentPattern') return keysTo(pattern.left, identifier);
  if (pattern?.type === 'RestElement') return []; // what it gathers cannot be told apart
  for (const [place, part] of (pattern?.properties ?? pattern?.elements ?? []).entries()) {
    if (part?.type === 'RestElement') return []; // the rest of an object has the same properties
    const keys = keysTo(part?.value ?? part, identifier);
    if (keys) return [part.key?.name ?? place, ...keys];
  }
  return undefined;
}

function exported(file, name) {
  const everything = [];
  for (const item of load(file).get('body')) {
    if (item.isExportDefaultDeclaration() && name === 'default') return origins(item.get('declaration'));
    if (item.isExportAllDeclaration()) everything.push(item.node.source.value);
    if (!item.isExportNamedDeclaration()) continue;
    if (item.node.declaration && name in item.get('declaration').getBindingIdentifiers()) return fromBinding(item.scope.getBinding(name));
    const found = item.node.specifiers.find((each) => (each.exported.name ?? each.exported.value) === name);
    if (!found) continue;
    if (!item.node.source) return fromBinding(item.scope.getBinding(found.local.name));
    const next = resolve(file, item.node.source.value);
    return next && found.local ? exported(next, found.local.name) : [];
  }
  return everything.flatMap((source) => {
    const next = resolve(file, source);
    return next ? exported(next, name) : [];
  });
}

/** What `object.key` may be; any property if the key is not known. */
function pick(objects, key) {
  return objects.flatMap(({ path, param, foreign }) => {
    if (foreign) return [{ path, foreign }];
    if (param) return [{ path, param: { ...param, keys: [...param.keys, key] } }];
    if (path.isImportNamespaceSpecifier()) return exported(resolve(fileOf(path), path.parent.source.value), key);
    if (path.isCallExpression() && nameOf(path.get('callee')) === 'useState') {
      if (key === 1) return [{ path, foreign: true }];
      const first = path.get('arguments')[0];
      return origins(first).flatMap((made) => (made.path.isFunction() ? returned(made.path) : [made]));
    }
    if (path.isArrayExpression()) return key === undefined ? path.get('elements').flatMap(origins) : origins(path.get('elements')[key]);
    if (!path.isObjectExpression()) return [];
    return path.get('properties').flatMap((each) => {
      if (each.isSpreadElement()) return pick(origins(each.get('argument')), key);
      if (key !== undefined && (each.node.key.name ?? each.node.key.value) !== key) return [];
      return each.isObjectMethod() ? [{ path: each }] : origins(each.get('value'));
    });
  });
}

function fromCall(call) {
  const name = nameOf(call.get('callee'));
  const first = call.get('arguments')[0];
  if (/^(useCallback|memo|forwardRef)$/.test(name)) return origins(first);
  const makers = name === 'useMemo' ? origins(first) : origins(call.get('callee'));
  const own = makers.filter(({ path }) => path.isFunction() && texts.has(fileOf(path)));
  return own.length ? own.flatMap(({ path }) => returned(path)) : [{ path: call }];
}

function returned(fn) {
  if (!fn.get('body').isBlockStatement()) return origins(fn.get('body'));
  const results = [];
  fn.get('body').traverse({
    Function: (inner) => inner.skip(),
    ReturnStatement: (statement) => void results.push(...origins(statement.get('argument'))),
  });
  return results;
}

// --- The rules ---------------------------------------------------------------------------------------------------------------

const onUI = (path) => path.findParent((each) => worklets.has(each.node)) !== null;

/** A function of the script thread: neither a worklet nor made by one. */
const isPlain = ({ path, foreign }) =>
  foreign || ((path.isFunction() || path.isClassDeclaration()) && !worklets.has(path.node) && !onUI(path));

/** Parameters that have to be worklets, told without their syntax trees. */
const wanted = [];
const wantedIds = new Set();

/** Reports what is no worklet. If the value is a parameter, it is up to those who call the function. */
function needWorklets(found, at, text) {
  for (const origin of found) {
    if (isPlain(origin)) report(at, text);
    else if (origin.param) wantWorklet(origin.param);
  }
}

function wantWorklet({ fn, place, keys }) {
  const name = fn.node.id?.name ?? fn.parent.id?.name ?? fn.parentPath.parent.id?.name;
  const fnId = idOf(fn);
  const id = `${fnId}:${place}.${keys.join('.')}`;
  if (!name || wantedIds.has(id)) return;
  wantedIds.add(id);
  wanted.push({ fnId, file: fileOf(fn), name, isWorklet: worklets.has(fn.node), place, keys });
}

function checkWorklet(worklet) {
  const outside = worklet.scope.parent;
  worklet.traverse({
    TSType: (type) => type.skip(),
    'CallExpression|OptionalCallExpression|NewExpression'(call) {
      const callee = call.get('callee');
      const name = nameOf(callee);
      if (name === 'scheduleOnRN' || name === 'runOnJS') {
        const made = origins(call.get('arguments')[0]).some(({ path }) => path.isFunction() && !worklets.has(path.node) && onUI(path));
        if (made) report(call, `${name} needs a function from outside the worklet`);
        return;
      }
      const called = CALLING.test(name) ? [callee, ...call.get('arguments')] : [callee];
      for (const fn of called) needWorklets(origins(fn), fn, `calls ${fn.toString()}, which is not a worklet`);
    },
    Identifier(used) {
      if (!used.isReferencedIdentifier() && !(used.key === 'left' && used.parentPath.isAssignmentExpression())) return;
      const { name } = used.node;
      const binding = used.scope.getBinding(name);
      if (!binding && !GLOBALS.has(name)) report(used, `${name} does not exist on the UI thread`);
      if (binding && binding === outside.getBinding(name)) checkCaptured(used, binding, worklet);
    },
  });
}

function checkCaptured(used, binding, worklet) {
  const { name } = used.node;
  if (used.find((each) => each.parentPath === worklet).listKey === 'params') {
    report(used, `${name} is not known yet where parameters get their defaults: use it in the body of the worklet`);
  }
  const home = runOf(binding.path);
  if (home === runOf(worklet) && binding.path.node.start > worklet.node.end) {
    report(used, `${name} stands further down, and a worklet takes its copy at once: move it up`);
  }
  if (binding.constantViolations.some((change) => runOf(change) !== home)) {
    report(used, `${name} changes after the worklet has taken its copy`);
  }
  for (const { path, foreign } of origins(used)) {
    if (foreign || path.isFunction()) continue;
    if (path.isCallExpression() && nameOf(path.get('callee')) === 'useRef')
      report(used, `${name} is a ref: the worklet keeps its first value`);
    if (path.isNewExpression() && !COPIED.test(nameOf(path.get('callee'))))
      report(used, `${name} is an instance of a class and cannot be sent`);
    if (!path.isObjectExpression() && !path.isArrayExpression() && !path.isNewExpression()) continue;
    const within = (place) => place.findParent((each) => each === worklet) !== null;
    const changes = binding.referencePaths.filter((place) => isChange(place) && !within(place) && runOf(place) !== home);
    if (changes.length) report(used, `${name} is changed elsewhere: the worklet keeps a copy`);
    else if (isChange(used) && !binding.referencePaths.every(within)) report(used, `changes a copy of ${name}: others do not see it`);
  }
}

/** The function during whose run a place has its turn: what is handed to `forEach` and the like runs at once. */
function runOf(path) {
  const fn = path.getFunctionParent();
  const atOnce = fn?.listKey === 'arguments' && CALLING.test(nameOf(fn.parentPath.get('callee')));
  return atOnce ? runOf(fn.parentPath) : fn;
}

/** Whether something in an object is changed here: `it.x = 1`, `it[0]++`, `it.push(1)`. Shared values in it are the same everywhere. */
function isChange(path) {
  let top = path;
  while (top.parentPath.isMemberExpression() && top.key === 'object') {
    top = top.parentPath;
    if (nameOf(top) === 'value') return false;
  }
  if (top === path) return false;
  const { parentPath: parent, key } = top;
  if (parent.isAssignmentExpression()) return key === 'left';
  if (parent.isCallExpression()) return key === 'callee' && CHANGING.test(nameOf(top));
  return parent.isUpdateExpression() || parent.isUnaryExpression({ operator: 'delete' });
}

const SHARED = /^(useSharedValue|useDerivedValue|makeMutable)$/;
const isShared = (path) => origins(path).some((made) => made.path.isCallExpression() && SHARED.test(nameOf(made.path.get('callee'))));

/** What the script thread does with a shared value: it gets a copy, and its own changes arrive later. */
function checkSharedValue(member) {
  if (member.node.property.name !== 'value' || member.node.computed || onUI(member) || !isShared(member.get('object'))) return;
  const name = member.toString();
  if (isChange(member)) report(member, `changes a copy: use ${member.get('object').toString()}.modify with a worklet`);
  const fn = member.getFunctionParent();
  if (!member.parentPath.isAssignmentExpression() || member.key !== 'left' || fn?.node.async) return;
  fn?.traverse({
    Function: (inner) => inner.skip(),
    MemberExpression(other) {
      const read = other.key !== 'left' || other.parent.operator !== '=';
      if (read && other.node.start > member.parent.end && other.toString() === name) report(other, `${name} still has its old value here`);
    },
  });
}

// --- The search --------------------------------------------------------------------------------------------------------------

function searchFile(file) {
  if (!/worklet|reanimated|gesture-handler/.test(texts.get(file))) return;
  load(file).traverse({
    Function(fn) {
      if (worklets.has(fn.node)) checkWorklet(fn);
    },
    CallExpression(call) {
      const name = nameOf(call.get('callee'));
      const places = RUNS_ON_UI[name] ?? TAKES_WORKLETS[name] ?? (isGestureEvent(call) ? [0] : []);
      for (const arg of argumentsAt(call, places)) needWorklets(origins(arg), arg, `${name} needs a worklet here`);
    },
    MemberExpression: checkSharedValue,
  });
}

/** The calls in a file, by the function that they call. */
function callsOf(file) {
  const program = load(file);
  if (program.getData('called')) return program.getData('called');
  const called = new Map();
  for (const call of program.getData('calls')) {
    const callee = call.get(call.isCallExpression() ? 'callee' : 'name');
    for (const fn of new Set(origins(callee).map(({ path }) => idOf(path)))) called.set(fn, [...(called.get(fn) ?? []), call]);
  }
  program.setData('called', called);
  return called;
}

function searchCalls(file, { fnId, name, isWorklet, place, keys }) {
  for (const call of callsOf(file).get(fnId) ?? []) {
    if (isWorklet && !onUI(call)) continue; // called as an ordinary function
    const given = call.isCallExpression() ? origins(call.get('arguments')[place]) : attribute(call, keys[0]);
    const rest = call.isCallExpression() ? keys : keys.slice(1);
    const which = keys.at(-1) ?? `argument ${place + 1}`;
    needWorklets(rest.reduce(pick, given), call, `${name} calls ${which} on the UI thread: it has to be a worklet`);
  }
}

function attribute(element, name) {
  return element.get('attributes').flatMap((each) => {
    if (each.isJSXSpreadAttribute()) return pick(origins(each.get('argument')), name);
    return each.node.name.name === name ? origins(each.get('value.expression')) : [];
  });
}

// Games and mini-apps are searched one after another, and each is then forgotten: all syntax trees at once would take gigabytes.
const partOf = (file) => /^(engine.games|mini-apps.[^/\\]+).[^/\\]+(?=[/\\])/.exec(relative(src, file))?.[0] ?? '';
const newPart = () => ({ files: [], withWord: new Map(), asked: 0 });
const parts = new Map([['', newPart()]]);
const importers = new Map();

function add(lists, key, file) {
  if (lists.has(key)) lists.get(key).push(file);
  else lists.set(key, [file]);
}

function divide() {
  for (const [file, text] of texts) {
    const part = parts.get(partOf(file)) ?? newPart();
    parts.set(partOf(file), part);
    part.files.push(file);
    for (const word of new Set(text.match(/[\w$]+/g))) add(part.withWord, word, file);
    for (const [, source] of text.matchAll(/\bfrom\s*['"](.+?)['"]/g)) add(importers, resolve(file, source), file);
  }
}

const reach = new Map();

/** The files that can call what stands in this one: those that import it, those that import them, and so on. */
function reaching(file) {
  const found = reach.get(file) ?? new Set([file]);
  if (!reach.has(file)) for (const one of found) for (const next of importers.get(one) ?? []) found.add(next);
  reach.set(file, found);
  return found;
}

function searchPart(part) {
  // The list grows while it is walked through: a parameter may be handed on from yet another function.
  for (; part.asked < wanted.length; part.asked++) {
    const one = wanted[part.asked];
    const files = part.withWord.get(one.name) ?? [];
    for (const file of files) if (!texts.has(one.file) || reaching(one.file).has(file)) searchCalls(file, one);
  }
  for (const file of programs.keys()) if (partOf(file)) programs.delete(file);
}

function searchAll() {
  divide();
  for (const part of parts.values()) {
    part.files.forEach(searchFile);
    searchPart(part);
  }
  // What one part hands on may be called in another.
  while ([...parts.values()].some(({ asked }) => asked < wanted.length)) [...parts.values()].forEach(searchPart);
  return [...faults].sort().join('\n');
}

const program = fileURLToPath(import.meta.url);
const names = [program, ...texts.keys()].map((file) => relative(process.cwd(), file));
const found = cached([readFileSync(program), ...names, ...texts.values()], searchAll);
if (found) {
  console.error(found);
  process.exit(1);
}
