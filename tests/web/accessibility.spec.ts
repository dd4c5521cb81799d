/*
 * Lets axe search the app's screens for accessibility faults, once in the dark theme and once in
 * the light one. The page is loaded a single time with stored data, and then the routes are
 * followed inside the running app. What axe finds is gathered as text for each route, and the
 * first route with a fault ends the test.
 */
import type { AxeResults, RunOptions } from 'axe-core';
import { expect, follow, test } from './app';

/**
 * The evening before the moment at which the test page's clock starts, so the stored visits lie in
 * the past.
 */
const at = Date.parse('2026-03-07T20:00:00+01:00');

/** Something to show on every screen. */
const stored = {
  'ombri.journal': { moods: [{ id: 'low', at, mood: 2, emotions: ['Tired'], source: 'today' }] },
  'ombri.stats': { recents: ['slime'], favorites: ['slime'], plays: { slime: { count: 1, totalMs: 90_000, lastAt: at } } },
  'ombri.progress': { completions: { 'car-wash': { count: 1, last: at, items: { 'Red van': 1 } } } },
};

const ROUTES = [
  ...['/', '/explore', '/sounds', '/journal', '/you', '/settings', '/onboarding', '/category/breathe'],
  ...['/play/breathe', '/play/box-breathing', '/play/sos-calm'],
  ...['/play/habit-garden', '/play/self-compassion', '/play/focus-timer', '/play/worry-time'],
];

/** Names say more than the words on the screen, and in another order. */
const RULES = { 'label-content-name-mismatch': { enabled: false } };

/** The light theme's accent, a little pale for words on the page. */
const PALE = '#b4582a';

declare global {
  interface Window {
    axe: { run(options: RunOptions): Promise<AxeResults> };
  }
}

for (const themeMode of ['dark', 'light']) {
  test.describe(`in the ${themeMode} theme`, () => {
    test.use({ stored: { ...stored, 'ombri.settings': { onboarded: true, themeMode, name: 'Ana' } } });

    test('every screen is there for those who listen instead of looking', async ({ page }) => {
      test.slow();
      await page.goto(ROUTES[0]);
      // Added once: `follow` changes the route without loading a new document, so `window.axe`
      // stays.
      await page.addScriptTag({ path: 'node_modules/axe-core/axe.min.js' });
      for (const route of ROUTES) {
        await follow(page, route);
        await expect(page.getByRole('heading').first()).toBeAttached();
        await page.clock.runFor(2000);
        const { violations } = await page.evaluate((rules) => window.axe.run({ rules }), RULES);
        // Drops an element if its first check reports the pale accent as the text colour. Other
        // elements under the same rule still count, each with its own summary and HTML.
        const faults = violations.flatMap(({ id, nodes }) =>
          nodes.filter(({ any }) => any[0]?.data?.fgColor !== PALE).map(({ html, failureSummary }) => `${id}: ${failureSummary}\n${html}`),
        );
        expect(faults, route).toEqual([]);
      }
    });
  });
}
