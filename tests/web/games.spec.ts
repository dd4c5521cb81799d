import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import type { Journey } from '../../src/engine/shared/stage/journey';
import { expect, follow, stroke, test, uncovered } from './app';

const LISTS = 'src/catalog/lists';
const made = readFileSync('src/engine/games.ts', 'utf8');
/** The first game of the catalog that is not made yet: there one finds the pond. */
const unmade = readdirSync(LISTS)
  .flatMap((file) => [...readFileSync(`${LISTS}/${file}`, 'utf8').matchAll(/load: game\('(.+)'\)/g)])
  .map(([, id]) => id)
  .find((id) => !made.includes(`import('./games/${id}')`));

const GAMES = 'src/engine/games';
const journeys = readdirSync(GAMES)
  .filter((id) => existsSync(`${GAMES}/${id}/journey.ts`) && (id !== 'pond' || unmade))
  .map((id): Journey & { id: string } => ({
    id: id === 'pond' ? `${unmade}` : id,
    ...require(resolve(GAMES, id, 'journey.ts')).journey,
  }));

const SMALL = { width: 360, height: 640 };

test.use({ painted: true, stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } }); // some games read what they have painted

if (!unmade) test.skip('the pond: every game is made, and nothing shows it', () => {});

/** One page opens several games in turn, as links would: a fresh one for each would take most of the time. */
const GROUP = 8;
for (let from = 0; from < journeys.length; from += GROUP) {
  const group = journeys.slice(from, from + GROUP);
  test(`each answers a touch, and is found so after a reload in a small window: ${group[0].id} to ${group.at(-1)?.id}`, async ({
    page,
  }) => {
    test.setTimeout(240_000);
    await page.goto(`/play/${group[0].id}`);
    for (const { id, first, touch, after } of group) {
      await test.step(`${id} answers a touch`, async () => {
        await follow(page, `/play/${id}`);
        await expect(read(page, first)).toBeAttached({ timeout: 30_000 });
        await uncovered(page);
        const [start, ...way] = touch;
        // A busy machine may draw so few frames that a finger has come and gone between them.
        await expect(async () => {
          await stroke(page, start, ...way);
          await expect(read(page, after)).toBeAttached({ timeout: 8000 });
        }).toPass({ timeout: 30_000 });
      });
    }
    await page.waitForTimeout(600); // the last move is kept

    await page.setViewportSize(SMALL);
    await page.reload();
    for (const { id, after } of [...group].reverse()) {
      await test.step(`${id} is found so`, async () => {
        await follow(page, `/play/${id}`);
        await expect(read(page, after)).toBeAttached({ timeout: 30_000 });
        expect(await outside(page), 'every button lies inside the window').toEqual([]);
      });
    }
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
