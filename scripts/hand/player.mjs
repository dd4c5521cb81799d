// The browser behind hand.mjs: it runs what is posted to it, and ends after five idle minutes.
import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { text } from 'node:stream/consumers';
import { launchBrowser, newPhonePage } from '../phonePage.mjs';
import { server, startServer } from '../server.mjs';
import { pause } from '../steps.mjs';

const [door] = process.argv.slice(2);
const pictures = door.replace('.port', '');
/** Milliseconds between two places of a moving finger: two frames. */
const STEP = 32;
const IDLE = 300_000;

mkdirSync(pictures, { recursive: true });
await startServer();
const browser = await launchBrowser();
let page;
let touch;
let errors = [];

const problems = () => (errors.length ? `${errors.length} error(s):\n${[...new Set(errors)].join('\n').slice(0, 6000)}` : 'ok');

/** Opens a route for somebody new, or with what is `stored`, and stops the clock once it stands. */
async function open(route, { theme = 'dark', stored = {}, at = new Date(), settings = {}, ready = 900, ...more } = {}) {
  await page?.context().close();
  const known = { onboarded: true, askAfterPlay: false, themeMode: theme, ...settings, ...stored['ombri.settings'] };
  ({ page, errors } = await newPhonePage(browser, { theme, at, stored: { ...stored, 'ombri.settings': known }, ...more }));
  touch = await page.context().newCDPSession(page);
  await page.addInitScript(canBeBlind);
  await page.goto(server + route, { waitUntil: 'load', timeout: 120_000 });
  return stands(ready);
}

async function stands(ready) {
  await page
    .waitForFunction(() => document.getElementById('root')?.querySelector('canvas, [aria-label]'), undefined, { timeout: 60_000 })
    .catch(() => errors.push('Nothing stands.'));
  await page.waitForLoadState('networkidle', { timeout: 8_000 }).catch(() => {});
  await settle(ready);
  return problems();
}

/** Lets real time pass, for what is loaded or painted, then stops the clock again. */
async function settle(ms = 500) {
  await page.evaluate(() => globalThis.look(true));
  await page.clock.resume();
  await pause(ms);
  // On a busy machine the moment at which it shall stop may have passed before the page hears of it.
  for (let ahead = 300; ; ahead *= 3) {
    try {
      await page.clock.pauseAt((await page.evaluate(() => Date.now())) + ahead);
      return await page.evaluate(() => globalThis.look(false));
    } catch (error) {
      if (ahead > 30_000) throw error;
    }
  }
}

async function reload(ready = 900) {
  await page.clock.resume();
  await page.reload();
  return stands(ready);
}

/** Runs in the page: while it is blind, canvases keep their newest picture to themselves, since nobody looks. That is much quicker. */
function canBeBlind() {
  let views;
  let blind = false;
  const waiting = new Map();
  Object.defineProperty(globalThis, 'SkiaViewApi', {
    get: () => views,
    set(api) {
      views = api;
      const tell = api.setJsiProperty.bind(api);
      api.setJsiProperty = (view, name, value) => {
        if (blind && name === 'picture') waiting.set(view, value);
        else {
          waiting.delete(view);
          tell(view, name, value);
        }
      };
    },
  });
  globalThis.look = (open) => {
    blind = !open;
    if (blind) return;
    for (const [view, picture] of waiting) views.setJsiProperty(view, 'picture', picture);
    waiting.clear();
  };
}

/** Lets the app live for so many of its own milliseconds, frame by frame. */
async function run(ms) {
  for (let left = ms; left > 0; left -= 200) await page.clock.runFor(Math.min(200, left));
}

/** What moved while nobody looked is drawn. */
async function see() {
  await page.evaluate(() => globalThis.look(true));
  await page.clock.runFor(STEP / 2);
  await page.evaluate(() => globalThis.look(false));
}

const fingers = (type, places) => touch.send('Input.dispatchTouchEvent', { type, touchPoints: places.map(([x, y], id) => ({ x, y, id })) });

async function lift() {
  await fingers('touchEnd', []);
  await run(STEP);
}

/** The place after a share of a way. */
function placeOn(way, share) {
  const far = way.slice(1).map((to, i) => Math.hypot(to[0] - way[i][0], to[1] - way[i][1]));
  let along = share * far.reduce((sum, part) => sum + part, 0);
  let i = 0;
  while (i < far.length - 1 && along > far[i]) along -= far[i++];
  const part = far[i] ? along / far[i] : 1;
  const [from, to] = [way[i], way[i + 1] ?? way[i]];
  return [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part];
}

/** Fingers along their ways at once, in so many ms of the app's time; they may `hold` at the end, or `stay` down. */
async function strokes(ways, ms = 400, { hold = 0, stay = false, each } = {}) {
  const steps = Math.max(1, Math.round(ms / STEP));
  await fingers(
    'touchStart',
    ways.map((way) => way[0]),
  );
  await run(STEP);
  for (let step = 1; step <= steps; step++) {
    await fingers(
      'touchMove',
      ways.map((way) => placeOn(way, step / steps)),
    );
    await run(STEP);
    await each?.(step * STEP);
  }
  await run(hold);
  if (!stay) await lift();
}

const stroke = (way, ms, more) => strokes([way], ms, more);

async function tap(x, y, ms = 60) {
  await fingers('touchStart', [[x, y]]);
  await run(ms);
  await lift();
}

async function shot(name = 'shot', clip) {
  const path = `${pictures}/${name}.png`;
  const [x, y, width, height] = clip ?? [];
  await see();
  await page.screenshot({ path, clip: clip && { x, y, width, height }, timeout: 60_000 });
  return path;
}

/** A strip of pictures, `every` ms of the app's time; with a `way`, a finger goes along it meanwhile. */
async function film(name, { frames = 8, every = 80, clip, way, columns = 8, hold = 0 } = {}) {
  const files = [await shot(`${name}-0`, clip)];
  const take = async () => files.push(await shot(`${name}-${files.length}`, clip));
  if (way) await stroke(way, every * (frames - 1), { hold, each: (ms) => ms >= every * files.length && take() });
  while (files.length < frames) {
    await run(every);
    await take();
  }
  const path = `${pictures}/${name}.png`;
  execFileSync('montage', [...files, '-tile', `${columns}x`, '-geometry', files.length > 4 ? '206x+2+2' : '+2+2', path]);
  for (const file of files) rmSync(file);
  return path;
}

/** All that a screen reader finds. */
const labels = () =>
  page.evaluate(() =>
    [...document.querySelectorAll('[aria-label],[role=button],[aria-live]')]
      .filter((found) => !found.closest('[aria-hidden="true"]'))
      .map((found) => `${found.role ?? (found.ariaLive ? 'live' : '')} ${found.ariaLabel || found.textContent}`.trim())
      .filter(Boolean)
      .join('\n'),
  );

/** Presses what is named, as a screen reader or a keyboard does. */
async function press(name) {
  const found = page.getByRole('button', { name }).or(page.getByLabel(name)).or(page.getByText(name)).first();
  await found.focus({ timeout: 4_000 });
  await page.keyboard.press('Enter');
  await run(2 * STEP);
}

/** What is stored, by part of its key. */
const kept = (key = '') =>
  page.evaluate(
    (key) =>
      new Promise((done) => {
        const opening = indexedDB.open('keyval-store');
        opening.onsuccess = () => {
          const store = opening.result.transaction('keyval').objectStore('keyval');
          const keys = store.getAllKeys();
          const values = store.getAll();
          values.onsuccess = () => {
            const all = keys.result.map((name, i) => [String(name), String(values.result[i]).slice(0, 1500)]);
            done(
              all
                .filter(([name]) => name.includes(key))
                .map((pair) => pair.join(': '))
                .join('\n'),
            );
          };
        };
      }),
    key,
  );

const tools = { open, reload, settle, run, tap, stroke, strokes, fingers, lift, shot, film, labels, press, kept };
const AsyncFunction = run.constructor;

async function obey(lines) {
  const said = [];
  const log = (...what) => said.push(what.map((each) => (typeof each === 'string' ? each : JSON.stringify(each))).join(' '));
  try {
    const answer = await new AsyncFunction(...Object.keys(tools), 'page', 'log', lines)(...Object.values(tools), page, log);
    if (answer !== undefined) log(answer);
    return { ok: true, text: [...said, problems()].join('\n') };
  } catch (error) {
    return { ok: false, text: [...said, error.stack, problems()].join('\n') };
  }
}

async function end() {
  rmSync(door, { force: true });
  await browser.close();
  process.exit(0);
}

let idle = setTimeout(end, IDLE);
let before = Promise.resolve();
createServer(async (request, response) => {
  const lines = await text(request);
  before = before.then(async () => {
    clearTimeout(idle);
    const answer = await obey(lines);
    response.writeHead(answer.ok ? 200 : 500).end(answer.text);
    idle = setTimeout(end, IDLE);
  });
}).listen(0, '127.0.0.1', function () {
  writeFileSync(door, String(this.address().port));
});
