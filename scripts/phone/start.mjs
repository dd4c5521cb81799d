// What stands between a tap on the app's icon and Today, in a phone's script engine. It bundles the Android app (a minute) and runs
// it until the greeting is on its way to the screen. What the phone itself does meanwhile comes on top.
import { execFileSync } from 'node:child_process';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createContext, runInContext } from 'node:vm';
import { transformSync } from '@babel/core';
import { LOWERED } from './bundle.mjs';
import { CACHE, cached } from './cache.mjs';
import { SLOWER } from './cost.mjs';
import { runInHermes } from './hermes.mjs';

/** Milliseconds on a middle-class phone: twice what it takes today. */
const START = 200;
const RUNS = 5;
const GREETING = /^(Good (morning|afternoon|evening|night)|Still awake)/;

const root = fileURLToPath(new URL('../..', import.meta.url));
const system = readFileSync(new URL('fakes/system.js', import.meta.url), 'utf8');
const app = bundle();

const lower = (text) =>
  cached([...LOWERED, text], () => transformSync(text, { babelrc: false, configFile: false, compact: false, plugins: LOWERED }).code);
const needed = await modulesOfStart();
const file = join(CACHE, 'start/lowered.js');
const ready = needed.map((id) => lower(app.modules[id]));
writeFileSync(file, program(ready, lower));

const runs = [];
for (let run = 0; run < RUNS; run++) runs.push((await runInHermes(file, ['-Xmicrotask-queue'])).result);
report();

/** The app as it is shipped, but as text, cut into its modules. */
function bundle() {
  const folder = join(CACHE, 'start');
  mkdirSync(folder, { recursive: true });
  const [code, map] = [join(folder, 'app.js'), join(folder, 'app.map')];
  const options = ['--platform', 'android', '--dev', 'false', '--minify', 'false', '--entry-file', 'index.ts'];
  execFileSync('npx', ['expo', 'export:embed', ...options, '--bundle-output', code, '--sourcemap-output', map], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1' },
  });
  const [runtime, ...modules] = readFileSync(code, 'utf8').split(/^(?=__d\()/m);
  const end = modules[modules.length - 1].search(/^__r\(/m);
  const entries = modules[modules.length - 1].slice(end);
  modules[modules.length - 1] = modules[modules.length - 1].slice(0, end);
  const { sources } = JSON.parse(readFileSync(map, 'utf8'));
  return { runtime, modules, entries, files: sources.slice(-modules.length) }; // before them stands the runtime
}

function program(modules, change = (text) => text) {
  return [
    change(system),
    change(app.runtime),
    'var spent = watchModules(), begun = Date.now();',
    ...modules,
    app.entries,
    `startApp(${GREETING}, function (texts) {
      print('RESULT' + JSON.stringify({ ms: Date.now() - begun, spent: spent, texts: texts }));
      quit();
    });`,
  ].join('\n');
}

/** Only what is evaluated has to be made ready for the older engine. Which modules that are, Node finds out. */
function modulesOfStart() {
  return new Promise((resolve, reject) => {
    let over = false;
    const said = [];
    const context = createContext({
      setTimeout: (call) => setTimeout(() => over || call(), 0),
      HermesInternal: { hasPromise: () => true, useEngineQueue: () => true },
      print: (text) => said.push(text),
      quit() {
        over = true;
        clearTimeout(patience);
        resolve(Object.keys(JSON.parse(said.at(-1).slice('RESULT'.length)).spent));
      },
    });
    const patience = setTimeout(() => {
      over = true;
      reject(new Error(`Today never came.\n${said.join('\n').slice(0, 3000)}`));
    }, 30_000);
    runInContext(program(app.modules), context, { filename: 'app.js' });
  });
}

function report() {
  const least = Math.min(...runs.map(({ ms }) => ms));
  const parts = new Map();
  for (const id of needed) {
    const name = partOf(app.files[id]);
    const part = parts.get(name) ?? { name, modules: 0, bytes: 0, ms: 0 };
    part.modules++;
    part.bytes += app.modules[id].length;
    part.ms += runs.reduce((sum, { spent }) => sum + (spent[id] ?? 0), 0) / runs.length;
    parts.set(name, part);
  }
  if (SLOWER * least > START) process.exitCode = 1;
  const sum = (key) => [...parts.values()].reduce((total, part) => total + part[key], 0);
  console.log(
    `Today stands after ${SLOWER * least} ms of a middle-class phone's script, ${Math.round(SLOWER * sum('ms'))} of them to evaluate`,
  );
  console.log(`${sum('modules')} modules of ${(sum('bytes') / 1e6).toFixed(1)} MB. The dearest parts:\n`);
  const dearest = [...parts.values()].sort((a, b) => b.ms - a.ms || b.bytes - a.bytes).slice(0, 25);
  for (const { name, modules, bytes, ms } of dearest) {
    const cells = [`${(SLOWER * ms).toFixed(1)} ms`, `${modules}`, `${Math.round(bytes / 1000)} kB`];
    console.log(cells.map((cell) => cell.padStart(9)).join(''), '', name);
  }
}

/** A package, or a folder of the app. */
function partOf(file) {
  const packages = file.split('/node_modules/');
  if (packages.length === 1)
    return file
      .split('/')
      .slice(1, file.startsWith('/src/kit') ? 4 : 3)
      .join('/');
  return packages.at(-1).match(/^(@[^/]+\/)?[^/]+/)[0];
}
