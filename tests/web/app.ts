import { test as base, expect } from '@playwright/test';
import { fillStorage } from '../../scripts/storage.mjs';

type Options = { now: string; stored: Record<string, unknown> };

/**
 * A page of the app that starts at a given moment (its clock runs on; page.clock moves it) with given stored values.
 * Anything the browser reports as an error fails the test.
 */
export const test = base.extend<Options>({
  now: ['2026-03-08T08:30:00+01:00', { option: true }],
  stored: [{}, { option: true }],
  page: async ({ page, now, stored }, use) => {
    const errors: string[] = [];
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(message.text());
    });
    page.on('pageerror', (error) => errors.push(String(error)));
    // A development server must not reload the page when somebody saves a file.
    await page.routeWebSocket(/\/hot$/, () => {});
    await page.route('**/empty', (route) => route.fulfill({ contentType: 'text/html', body: '<title>empty</title>' }));
    await page.goto('/empty');
    await page.evaluate(
      fillStorage,
      Object.entries(stored).map(([key, value]) => [key, JSON.stringify(value)] as const),
    );
    await page.clock.install({ time: now });
    await use(page);
    expect(errors).toEqual([]);
  },
});

export { expect };
