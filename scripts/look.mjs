// Takes a picture of a route at phone size: npm run look -- /explore --theme light --tap "Search apps" --shot typed
import { mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { launchBrowser, newPhonePage } from './phonePage.mjs';
import { server, startServer } from './server.mjs';
import { doStep, pause, STEPS } from './steps.mjs';

const HELP = `npm run look -- <route> [options and steps, in the order in which they shall happen]

  --theme light|dark       --size 360x640 (412x915)    --scale 2 (pixels a point, 1)
  --at 2027-01-01T21:30    freezes nothing: the clock starts there and runs on
  --stored data.json       {"ombri.stats": {...}} or the JSON itself; given settings are added to finished onboarding
  --fresh                  a first start: nothing stored, onboarding not done
  --font 1.3               the phone's text size

${STEPS}
  --run 60000              lets that many ms of the app's clock pass at once (needs --at)
  --shot name              a picture at this point; one is always taken at the end

Pictures go to dist/look. Errors of the page or the bundle are printed, and fail the command.`;

const OUT = process.env.LOOK_OUT ?? 'dist/look';

const [route, ...rest] = process.argv.slice(2);
// With no argument the help counts as asked for and the exit code is 0; a first word without a
// leading slash gives 1.
if (!route?.startsWith('/')) {
  console.log(HELP);
  process.exit(route ? 1 : 0);
}

/**
 * The keys here decide which words are options; any other name becomes a step.
 */
const options = { theme: undefined, size: '412x915', scale: '1', at: undefined, stored: undefined, font: undefined, fresh: false };
const steps = [];
// Every name but `fresh` takes the next word as its value, whatever it is: `--theme light --tap
// Begin` sets the theme and adds the step ['tap', 'Begin'].
for (let i = 0; i < rest.length; i++) {
  const name = rest[i].replace(/^--/, '');
  if (name === 'fresh') options.fresh = true;
  else if (name in options) options[name] = rest[++i];
  else steps.push([name, rest[++i]]);
}

await startServer();
mkdirSync(OUT, { recursive: true });
const browser = await launchBrowser();
/**
 * `stored` comes after the spread, so that the parsed data replaces the raw argument.
 */
const { page, errors } = await newPhonePage(browser, { ...options, stored: storedData() });

const shots = [];
try {
  await page.goto(server + route, { waitUntil: 'load', timeout: 120_000 });
  await page.waitForFunction(() => document.getElementById('root')?.querySelector('div div div'), undefined, { timeout: 60_000 });
  // A page that keeps loading is pictured anyway after five seconds.
  await page.waitForLoadState('networkidle', { timeout: 5_000 }).catch(() => {});
  await pause(400);
  for (const [name, value] of steps) await act(name, value);
  await shoot('');
} catch (error) {
  // A failed step joins the page's own errors, so the pictures already taken are still listed and
  // the exit code is 1.
  errors.push(String(error));
  await shoot('failed').catch(() => {});
}
await browser.close();
console.log(shots.join('\n'));
if (errors.length) {
  // The count includes repeats, while the list shows each message once.
  console.error(`\n${errors.length} error(s):\n${[...new Set(errors)].join('\n').slice(0, 6000)}`);
  process.exit(1);
}

async function act(name, value) {
  if (name === 'shot') return shoot(value);
  if (name === 'run') await page.clock.runFor(Number(value));
  else if (!(await doStep(page, name, value))) throw new Error(`No step --${name}.\n${HELP}`);
  // Gives the page time to react before the next step; `wait` has already done so.
  if (name !== 'wait') await pause(350);
}

async function shoot(name) {
  // `/play/box-breathing` with theme light and name typed gives
  // `play_box-breathing.light.412x915.typed`; `/` alone leaves nothing and becomes `today`. Two
  // shots of one name overwrite each other.
  const file = [route.replaceAll(/[^\w-]+/g, '_').replace(/^_/, '') || 'today', options.theme, options.size, name]
    .filter(Boolean)
    .join('.');
  const path = join(OUT, `${file}.png`);
  await page.screenshot({ path });
  shots.push(path);
}

function storedData() {
  const given = !options.stored
    ? {}
    : JSON.parse(options.stored.trim().startsWith('{') ? options.stored : readFileSync(options.stored, 'utf8'));
  if (options.fresh) return given;
  // Given settings are spread last, so they win over these defaults.
  const settings = { onboarded: true, themeMode: options.theme ?? 'system', ...given['ombri.settings'] };
  return { ...given, 'ombri.settings': settings };
}
