import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, follow, test } from './app';

const LISTS = 'src/catalog/lists';
const entries = readdirSync(LISTS).flatMap((file) =>
  [...readFileSync(`${LISTS}/${file}`, 'utf8').matchAll(/^ {4}id: '([^']+)'/gm)].map(([, id]) => id),
);
const categories = ['satisfying', 'fidget', 'arcade', 'puzzle', 'create', 'music', 'classic', 'breathe', 'meditate', 'sleep', 'mind'];

/** Routes that no one can open in a release, with the reason. */
const SKIPPED: Record<string, string> = {};

const routes = [
  ...['/', '/explore', '/sounds', '/journal', '/you', '/settings', '/onboarding'],
  ...categories.map((id) => `/category/${id}`),
  ...entries.map((id) => `/play/${id}`),
].filter((route) => !(route in SKIPPED));

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

test('the catalog lists all its entries', () => {
  expect(new Set(entries).size).toBe(229);
});

/** One page opens many routes, one after another, as links would: a fresh page for each would take minutes. */
const GROUP = 32;
for (let from = 0; from < routes.length; from += GROUP) {
  const group = routes.slice(from, from + GROUP);
  test(`every route opens: ${group[0]} to ${group.at(-1)}`, async ({ page, baseURL }) => {
    test.setTimeout(180_000);
    const away: string[] = [];
    page.on('request', (request) => {
      const url = new URL(request.url());
      if (url.protocol.startsWith('http') && url.origin !== new URL(baseURL ?? '').origin) away.push(request.url());
    });
    await page.goto(group[0]);
    for (const route of group) {
      await follow(page, route);
      await expect(landmark(page, route).locator('visible=true').first(), `${route} shows its screen`).toBeInViewport();
      expect(await unnamed(page), `${route}: everything that can be tapped has a role and a label`).toEqual([]);
    }
    expect(away, 'no request leaves the page').toEqual([]);
  });
}

/** What tells that a screen has come: a mini-app's way out, another screen's heading. */
const landmark = (page: Page, route: string) =>
  route.startsWith('/play/') ? page.getByRole('button', { name: 'Close', exact: true }) : page.getByRole('heading');

/** Visible elements that answer a tap but do not say what they are. */
const unnamed = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[tabindex="0"], button, a[href], input, textarea, [role="button"]')]
      .filter(
        (element) =>
          element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) && !element.closest('[aria-hidden="true"]'),
      )
      .filter((element) => element.scrollHeight <= element.clientHeight + 1 || element.hasAttribute('role'))
      .filter((element) => {
        const role =
          element.getAttribute('role') ?? { BUTTON: 'button', A: 'link', INPUT: 'textbox', TEXTAREA: 'textbox' }[element.tagName];
        const label = element.getAttribute('aria-label') ?? element.textContent;
        return !role || !label?.trim();
      })
      .map((element) => element.outerHTML.slice(0, 200)),
  );
