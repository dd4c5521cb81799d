import { test as base, expect, type Page } from '@playwright/test';
import { fillStorage } from '../../scripts/storage.mjs';

type Options = { now: string; stored: Record<string, unknown>; painted: boolean };

/**
 * A page of the app that starts at a given moment (its clock runs on; page.clock moves it) with given stored values.
 * Anything the browser reports as an error fails the test.
 */
export const test = base.extend<Options>({
  now: ['2026-03-08T08:30:00+01:00', { option: true }],
  stored: [{}, { option: true }],
  painted: [false, { option: true }],
  page: async ({ page, now, stored, painted }, use) => {
    const errors: string[] = [];
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(message.text());
    });
    page.on('pageerror', (error) => errors.push(String(error)));
    // A development server must not reload the page when somebody saves a file.
    await page.routeWebSocket(/\/hot$/, () => {});
    if (!painted) await page.addInitScript(paintNothing);
    await fillStorage(page, stored);
    await page.clock.install({ time: now });
    await use(page);
    expect(errors).toEqual([]);
  },
});

/** Few journeys look at a scene (`painted`), and without a graphics card a minute of one would take a minute to paint. */
function paintNothing() {
  for (const draw of ['drawArrays', 'drawElements', 'drawArraysInstanced', 'drawElementsInstanced'] as const) {
    WebGL2RenderingContext.prototype[draw] = () => {};
  }
}

/** Everything the phone would keep, by key. */
export const stored = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<Record<string, Record<string, unknown> | undefined>>((done) => {
        const opening = indexedDB.open('keyval-store');
        opening.onsuccess = () => {
          const store = opening.result.transaction('keyval').objectStore('keyval');
          const keys = store.getAllKeys();
          const texts = store.getAll();
          texts.onsuccess = () => {
            opening.result.close();
            done(Object.fromEntries(keys.result.map((key, i) => [String(key), JSON.parse(texts.result[i])])));
          };
        };
      }),
  );

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** Presses what may have just appeared. So soon it takes no press: that could be the second of a hurried finger. */
export async function press(page: Page, name: string | RegExp) {
  await expect(button(page, name)).toBeVisible();
  await page.clock.fastForward(800);
  await button(page, name).click();
}

/** Opens a route in the running app, as the browser's own navigation does. */
export async function follow(page: Page, route: string) {
  await page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate', { state: null }));
  }, route);
  await page.waitForTimeout(250);
}

/** Waits until a game can be seen and touched: nothing turns any more, and the picture that covered its opening has faded. */
export async function uncovered(page: Page) {
  await expect(page.locator('[role="progressbar"]:not([aria-valuenow])')).toHaveCount(0, { timeout: 30_000 });
  await page.waitForTimeout(600);
}

type Point = readonly [x: number, y: number];

/** One finger, from place to place, slowly enough for a busy machine. */
export async function stroke(page: Page, from: Point, ...way: readonly Point[]) {
  await page.mouse.move(...from);
  await page.mouse.down();
  for (const to of way) await page.mouse.move(...to, { steps: 10 });
  await page.mouse.up();
}

export { expect };
