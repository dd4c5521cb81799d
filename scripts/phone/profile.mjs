/*
 * Plays a bundled scene ten times as long as usual under the engine's sampling profiler and prints
 * where the time went. The trace comes back on stderr; each sample in it is followed from its
 * innermost function outwards, given readable names and added to one of two tallies, for the UI
 * thread or the script thread.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { runInHermes } from './hermes.mjs';

const SHOWN = 16;

/** Prints which functions take the time while a scene is played. */
export async function printProfile(id, bundle) {
  const text = readFileSync(bundle, 'utf8').replace(/frames: \d+/, 'frames: 4000');
  const file = bundle.replace(/\.js$/, '-profile.js');
  writeFileSync(file, `globalThis.__PROFILE = true;\n${text}`);
  const { stderr } = await runInHermes(file, ['-sample-profiling']);
  const { samples, stackFrames } = JSON.parse(stderr.slice(stderr.indexOf('{"traceEvents')));

  // Read from the file that ran, since the line put in front of it moves all line numbers by one.
  const lines = readFileSync(file, 'utf8').split('\n');
  // The name of a module stands in a comment on its closing line, so the first such line at or
  // after the function's own tells where it belongs.
  const moduleAt = (line) =>
    lines
      .slice(line - 1)
      .find((each) => each.startsWith('}, ') && each.includes(']); // '))
      ?.split('// ')[1];
  const names = new Map();
  const nameOf = ({ name, line, funcLine }) => {
    const own = name.replace(/\(.*$/, '') || 'a function';
    const key = `${own}:${funcLine}:${isWorklet(name)}`;
    if (!names.has(key)) names.set(key, name.startsWith('[') || isWorklet(name) ? own : `${own} in ${moduleAt(Number(line))}`);
    return names.get(key);
  };

  const onUI = newTally();
  const onScript = newTally();
  for (const { sf } of samples) {
    const stack = [];
    for (let frame = stackFrames[sf]; frame; frame = stackFrames[frame.parent]) stack.push(frame);
    // One worklet anywhere in the stack puts the whole sample on the UI thread.
    const thread = stack.some(({ name }) => isWorklet(name)) ? onUI : onScript;
    thread.add(stack.map(nameOf));
  }
  console.log(`${id}, frames on the UI thread\n${onUI}\n${id}, the script thread\n${onScript}`);
}

/** Counts which functions were met. As a text it lists the dearest, by themselves and with what they call. */
function newTally() {
  const itself = new Map();
  const inAll = new Map();
  let all = 0;
  const count = (table, name) => table.set(name, (table.get(name) ?? 0) + 1);
  const top = (table) =>
    [...table]
      .sort((a, b) => b[1] - a[1])
      .slice(0, SHOWN)
      .map(([name, n]) => `    ${Math.round((100 * n) / all)}% ${name}`)
      .join('\n');
  return {
    add(stack) {
      all++;
      count(itself, stack[0]);
      // The Set counts a recursive function once a sample: the stack a, b, a adds one to a and one
      // to b. These shares overlap and can add up to more than 100%.
      for (const name of new Set(stack)) count(inAll, name);
    },
    toString: () => `  by itself\n${top(itself)}\n  with what it calls\n${top(inAll)}`,
  };
}

/** Worklets are evaluated from their text. */
const isWorklet = (name) => name.includes('(JavaScript');
