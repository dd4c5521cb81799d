import { existsSync, readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import type { Journey } from '../../src/engine/shared/stage/journey';
import { expect, stroke, test, uncovered } from './app';

const GAMES = 'src/engine/games';
const journeys = readdirSync(GAMES)
  .filter((id) => existsSync(`${GAMES}/${id}/journey.ts`))
  .map((id): Journey & { id: string } => ({ id, ...require(resolve(GAMES, id, 'journey.ts')).journey }));

const SMALL = { width: 360, height: 640 };

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

for (const { id, first, touch, after } of journeys) {
  test(`${id} answers a touch, and is found so after a reload in a small window`, async ({ page }) => {
    await page.goto(`/play/${id}`);
    await expect(read(page, first)).toBeAttached({ timeout: 30_000 });
    await uncovered(page);
    const [from, ...way] = touch;
    await stroke(page, from, ...way);
    await expect(read(page, after)).toBeAttached();
    await page.waitForTimeout(600); // the last move is kept

    await page.setViewportSize(SMALL);
    await page.reload();
    await expect(read(page, after)).toBeAttached({ timeout: 30_000 });
    expect(await outside(page), 'every button lies inside the window').toEqual([]);
  });
}

const read = (page: Page, text: string | RegExp) => page.getByLabel(text).or(page.getByText(text)).first();

const outside = (page: Page) =>
  page.evaluate(
    ({ width, height }) =>
      [...document.querySelectorAll('[role="button"], button')]
        .filter((button) => {
          const { left, top, right, bottom } = button.getBoundingClientRect();
          return (
            right > left && !button.closest('[aria-hidden="true"]') && (left < -1 || top < -1 || right > width + 1 || bottom > height + 1)
          );
        })
        .map((button) => `${button.getAttribute('aria-label') ?? button.textContent}`),
    SMALL,
  );
