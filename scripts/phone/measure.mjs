// What scenes cost in a phone's script engine, which has no just-in-time compiler: see the README.
import { parseArgs } from 'node:util';
import { writeBundle } from './bundle.mjs';
import { costOf, SLOWER } from './cost.mjs';
import { runInHermes } from './hermes.mjs';
import { printProfile } from './profile.mjs';
import { SCENES } from './scenes.mjs';
import { thinkOut } from './thoughts.mjs';

/** Milliseconds on a middle-class phone: half of a frame, and what still feels like at once. */
const FRAME = 8;
const OPENING = 300;

/**
 * Whatever isn't a flag is the id of a scene; with no ids, all scenes are played.
 */
const { values: options, positionals: ids } = parseArgs({
  allowPositionals: true,
  options: { calls: { type: 'boolean' }, profile: { type: 'boolean' }, thoughts: { type: 'boolean' } },
});
/**
 * An unknown id ends the program here, before any bundle is written.
 */
const stranger = ids.find((id) => !SCENES.some((scene) => scene.id === id));
if (stranger) throw new Error(`No game and no mini-app is called ${stranger}`);

const scenes = SCENES.filter(({ id }) => !ids.length || ids.includes(id));
if (!options.profile && !options.thoughts)
  printRow('ms on a phone', `frame (${FRAME})`, 'worst frame', `opening (${OPENING})`, 'opened again');
for (const scene of scenes) {
  // A scene that throws is reported and the next one still gets its turn. Setting exitCode instead
  // of leaving at once lets the loop finish and still makes the program fail.
  try {
    // With both flags given, thoughts win over the profile. Neither is held against a budget, so
    // only an error makes these two fail.
    if (options.thoughts) await measureThoughts(scene.id);
    else if (options.profile) await printProfile(scene.id, writeScene(scene));
    else if (!(await measureScene(scene.id, writeScene(scene)))) process.exitCode = 1;
  } catch (error) {
    console.error(`${scene.id} does not run: ${error.message}`);
    process.exitCode = 1;
  }
}

// --- Measuring -----------------------------------------------------------------------------------------------------------------

function writeScene({ id, file, isGame, hands, warm, saved }) {
  // The order counts: the text below reaches these files as __entries[0] to __entries[3]. The fake
  // phone is required first, before the area and the scene are evaluated.
  const files = ['scripts/phone/fakes/phone.js', 'scripts/phone/fakes/drive.js', 'src/kit/frame/area.tsx', file];
  return writeBundle(
    id,
    files,
    `globalThis.__BY = ${!!options.calls}; globalThis.__SAVED = ${JSON.stringify(saved)};
    __r(__entries[0]);
    var area = __r(__entries[2]);
    return __r(__entries[1])({
      load: function () { return __default(__entries[3]); },
      AreaContext: area.AreaContext, MiniAppContext: area.MiniAppContext,
      id: '${id}', isGame: ${!!isGame}, frames: 400, warm: ${warm}, hands: ${hands},
    });`,
  );
}

async function measureScene(id, file) {
  const runs = [];
  let cost;
  let fits = false;
  // Other work on this machine only ever adds to the time: what seems too dear gets a second chance.
  for (let chance = 0; chance < 2 && !fits; chance++) {
    // The second three join the first three, so costOf then judges six runs and not just the
    // latest.
    runs.push(...(await threeRuns(file)));
    cost = costOf(runs);
    fits = cost.frame <= FRAME && cost.opening <= OPENING && cost.again <= OPENING;
  }
  printRow(id, cost.frame, cost.worst, cost.opening, cost.again, fits ? '' : 'too dear');
  if (options.calls) console.log(runs[0].dearest);
  return fits;
}

/**
 * Times the rules of a game without drawing it. The function thinkOut goes into the bundle as its
 * source text, and the lap handed to it notes each name with the time that phone.measure gives.
 */
async function measureThoughts(id) {
  const files = ['scripts/phone/fakes/phone.js', `src/engine/games/${id}/game.ts`, 'src/engine/shared/thinking/think.ts'];
  const file = writeBundle(
    `${id}-thoughts`,
    files,
    `var phone = __r(__entries[0]), laps = [];
    (${thinkOut})(__r(__entries[1]), __r(__entries[2]), function (name, work) { laps.push([name, phone.measure(work)]); });
    return laps;`,
  );
  const runs = await threeRuns(file);
  // Laps are matched by position, so each run has to note the same ones in the same order. The
  // quickest of the three counts: 5, 4 and 6 ms give 4 times SLOWER.
  for (const [i, [name]] of runs[0].entries()) printRow(name, SLOWER * Math.min(...runs.map((laps) => laps[i][1])));
}

async function threeRuns(file) {
  const results = [];
  // One after the other: side by side they take a fifth longer.
  for (let run = 0; run < 3; run++) {
    const { result, warnings } = await runInHermes(file);
    // The chatter is shown for the first run alone, and cut short.
    if (warnings && !run) console.log(warnings.slice(0, 600));
    results.push(result);
  }
  return results;
}

function printRow(name, ...cells) {
  // Numbers get one decimal, so 7.96 becomes 8.0 in print although the budget was compared with
  // the exact value. Texts pass as they are.
  const text = (cell) => (typeof cell === 'number' ? cell.toFixed(1) : cell);
  console.log(name.padEnd(24) + cells.map((cell) => text(cell).padStart(14)).join(''));
}
