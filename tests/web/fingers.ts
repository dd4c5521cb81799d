import { expect, type Locator } from '@playwright/test';

async function middleOf(target: Locator) {
  await target.click({ trial: true }); // it stands still
  const { x, y, width, height } = (await target.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  return { x: x + width / 2, y: y + height / 2 };
}

/** The two taps of a hurried finger. The page's clock stands meanwhile: a busy machine would take too long between them. */
export async function tapTwice(target: Locator) {
  const page = target.page();
  const { x, y } = await middleOf(target);
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000));
  await page.touchscreen.tap(x, y);
  await page.clock.runFor(120);
  await page.touchscreen.tap(x + 3, y + 2);
  await page.clock.resume();
}

/** A finger that scrolls the page, and happens to begin on something. */
export async function swipeUp(from: Locator, points = 150) {
  const { x, y } = await middleOf(from);
  const finger = await from.page().context().newCDPSession(from.page());
  const at = (up: number) => [{ x, y: y - up }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
  for (let up = 10; up <= points; up += 10) await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(up) });
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect.poll(async () => (await from.boundingBox())?.y).toBeLessThan(y - 60);
}
