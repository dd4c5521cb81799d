/**
 * How smooth a route is: `npm run frames -- /play/box-breathing /explore`, after `npm run build` and with nothing else running.
 * The processor is slowed four times. Where there is a "Begin" it is pressed; what scrolls is scrolled.
 *
 * A route may bring steps, named as in `npm run look`. Frames are counted while those after `--count` happen:
 * `npm run frames -- /play/affirmations --tap "Next card" --count --drag 300,450,40,450 --wait 600`
 */
import { spawn } from 'node:child_process';
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';
import { doStep, pause, STEPS } from './steps.mjs';
import { fillStorage } from './storage.mjs';

const PORT = 4174;
const URL = `http://127.0.0.1:${PORT}`;

const server = spawn(process.execPath, ['tests/serve.mjs', 'dist/web', String(PORT)], { stdio: 'inherit' });
const browser = await chromium.launch({
  executablePath: findChromium(),
  // The page is put together on the graphics card, or on its stand-in, as on a phone. Else each frame of a canvas is copied back first.
  args: ['--use-angle=swiftshader', '--ignore-gpu-blocklist', '--enable-gpu-rasterization', '--enable-unsafe-swiftshader'],
});
try {
  // A step's value goes on to the next step, so that a label's words need no quotes.
  for (const [route, ...steps] of split(process.argv.slice(2), '/')) {
    const all = split(steps, '--').map(([name, ...value]) => [name.slice(2), value.join(' ')]);
    console.log(route, steps.join(' '), await measure(route, all));
  }
} finally {
  await browser.close();
  server.kill();
}

/** Lists that each begin with a word of this beginning. */
function split(words, beginning) {
  const lists = [];
  for (const word of words) {
    if (word.startsWith(beginning)) lists.push([word]);
    else lists.at(-1)?.push(word);
  }
  return lists;
}

async function measure(route, steps) {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await fillStorage(page, { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, URL);
  await page.goto(URL + route);
  await pause(2000);
  const begin = page.getByRole('button', { name: 'Begin', exact: true });
  if (await begin.isVisible()) await begin.click();
  await pause(2000);

  const counted = steps.findIndex(([name]) => name === 'count');
  await act(page, counted < 0 ? steps : steps.slice(0, counted));
  const phone = await context.newCDPSession(page);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.evaluate(countFrames);
  if (counted >= 0) await act(page, steps.slice(counted + 1));
  else if (route.startsWith('/play/')) await pause(8000);
  else {
    const swipe = { x: 200, y: 600, speed: 1000, gestureSourceType: 'touch' };
    for (const yDistance of [-1500, 1500, -1500]) await phone.send('Input.synthesizeScrollGesture', { ...swipe, yDistance });
  }
  const times = await page.evaluate(() => globalThis.frameTimes);
  await context.close();
  const late = times.filter((time, i) => time - times[i - 1] > 20).length;
  const rate = (1000 * (times.length - 1)) / (times.at(-1) - times[0]);
  return `${rate.toFixed(1)} frames a second, ${late} of ${times.length - 1} late`;
}

async function act(page, steps) {
  for (const [name, value] of steps) if (!(await doStep(page, name, value))) throw new Error(`No step --${name}. There are\n${STEPS}`);
}

/** Runs in the page. */
function countFrames() {
  globalThis.frameTimes = [];
  const next = (now) => {
    globalThis.frameTimes.push(now);
    requestAnimationFrame(next);
  };
  requestAnimationFrame(next);
}
