/**
 * How smooth a route is: `npm run frames -- /play/box-breathing /explore`, after `npm run build` and with nothing else running.
 * The processor is slowed four times. Where there is a "Begin" it is pressed; what scrolls is scrolled.
 */
import { spawn } from 'node:child_process';
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';
import { fillStorage } from './storage.mjs';

const PORT = 4174;
const URL = `http://127.0.0.1:${PORT}`;
const SECONDS = 8;

const server = spawn(process.execPath, ['tests/serve.mjs', 'dist/web', String(PORT)], { stdio: 'inherit' });
const browser = await chromium.launch({
  executablePath: findChromium(),
  // The page is put together on the graphics card, or on its stand-in, as on a phone. Else each frame of a canvas is copied back first.
  args: ['--use-angle=swiftshader', '--ignore-gpu-blocklist', '--enable-gpu-rasterization', '--enable-unsafe-swiftshader'],
});
try {
  for (const route of process.argv.slice(2)) console.log(route, await measure(route));
} finally {
  await browser.close();
  server.kill();
}

async function measure(route) {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await fillStorage(page, { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, URL);
  await page.goto(URL + route);
  await page.waitForTimeout(2000);
  const begin = page.getByRole('button', { name: 'Begin', exact: true });
  if (await begin.isVisible()) await begin.click();
  await page.waitForTimeout(2000);

  const phone = await context.newCDPSession(page);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const frames = page.evaluate(countFrames, SECONDS);
  const swipe = { x: 200, y: 600, speed: 1000, gestureSourceType: 'touch' };
  if (!route.startsWith('/play/')) {
    for (const yDistance of [-1500, 1500, -1500]) await phone.send('Input.synthesizeScrollGesture', { ...swipe, yDistance });
  }
  const result = await frames;
  await context.close();
  return result;
}

/** Runs in the page. */
function countFrames(seconds) {
  return new Promise((done) => {
    const times = [];
    const next = (now) => {
      times.push(now);
      if (now - times[0] < 1000 * seconds) return requestAnimationFrame(next);
      const steps = times.slice(1).map((time, i) => time - times[i]);
      const late = steps.filter((step) => step > 20).length;
      done(`${((1000 * steps.length) / (now - times[0])).toFixed(1)} frames a second, ${late} of ${steps.length} late`);
    };
    requestAnimationFrame(next);
  });
}
