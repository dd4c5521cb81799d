/*
 * Flies to a constellation, drags the sky, taps a star and checks that it is counted, also after a
 * reload. The place to tap is worked out with the same simulation and projection modules that lie
 * in the app's source, so the test holds no coordinates for the star. That place is taken for the
 * view just after the flight, and the drag is added to it by hand.
 */
import type { Page } from '@playwright/test';
import { project } from '../../src/mini-apps/sleep/star-gazing/projection';
import { basisOf, newSky, showAboveCard, stepSky } from '../../src/mini-apps/sleep/star-gazing/sim';
import { CENTERS, STARS } from '../../src/mini-apps/sleep/star-gazing/sky';
import { button, expect, stored, test } from './app';

/**
 * With the sky set to stand still, a place worked out once stays true until the tap.
 */
const QUIET = { v: 1, found: [], wishes: 0, speed: 'still', lines: true, names: true, milky: true, ambient: 'none', vol: 0.45 };

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false }, 'ombri.save.star-gazing': QUIET } });

/** Where on the page a star stands when somebody has flown to its constellation. */
async function placeOf(page: Page, name: string) {
  const { x, y, width, height } = (await page.getByRole('img', { name: /^Night sky/ }).boundingBox()) ?? {
    x: 0,
    y: 0,
    width: 0,
    height: 0,
  };
  const star = STARS.find((one) => one.name === name) ?? STARS[0];
  const { ra, dec } = CENTERS[star.con];
  // `project` writes its result into this array. It is measured from the corner of the sky, so the
  // corner's place on the page is added at the end.
  const at = [0, 0, 0];
  const [sky, area] = [newSky(), { width, height }];
  showAboveCard(sky, ra, dec, 1.35, 1, area);
  stepSky(sky, 1, area);
  project(basisOf(sky, area), star.x, star.y, star.z, at);
  return { x: x + at[0], y: y + at[1] };
}

test('fly to a constellation, find a star, and have it counted the next night', async ({ page }) => {
  await page.goto('/play/star-gazing');
  await button(page, 'Constellation guide').click();
  await button(page, 'Fly to Lyra').click();
  await expect(page.getByText('Lyra · The Lyre')).toBeVisible();
  await expect(page.getByLabel('Stars found 0/158')).toBeVisible();
  await page.waitForTimeout(4000); // the flight, also on a slow machine

  // The sky follows the finger, so its star is found where the finger has left it.
  const vega = await placeOf(page, 'Vega');
  const finger = await page.context().newCDPSession(page);
  // Without `by` the list of touches is empty, as it must be when the finger is lifted.
  const touch = (type: string, by?: number) =>
    finger.send('Input.dispatchTouchEvent', { type: type as 'touchMove', touchPoints: by === undefined ? [] : [{ x: 120 + by, y: 500 }] });
  await touch('touchStart', 0);
  // 25 moves of 4 points, 100 in all.
  for (let by = 4; by <= 100; by += 4) {
    await touch('touchMove', by);
    await page.waitForTimeout(20); // a browser puts moves together that come faster than its frames
  }
  await page.waitForTimeout(300); // it is not flung
  // A move to the same spot after the rest leaves the finger without speed when it is lifted.
  await touch('touchMove', 100);
  await touch('touchEnd');
  await button(page, 'Close star card').click();
  await expect(page.getByText('Lyra · The Lyre')).toBeHidden();
  // The star stood at `vega.x` before the drag and is hit about 90 points further right, which
  // works if the sky went along with the finger's 100.
  await page.touchscreen.tap(vega.x + 90, vega.y);
  await expect(page.getByText('Vega', { exact: true })).toBeVisible();
  await expect(page.getByText('New', { exact: true })).toBeVisible();
  await expect(page.getByText('25 ly')).toBeVisible();
  // The find must be in storage before the reload, which reads it back.
  await expect.poll(async () => (await stored(page))['ombri.save.star-gazing']).toMatchObject({ found: ['Vega'] });

  await page.reload();
  await expect(page.getByLabel('Stars found 1/158')).toBeVisible();
  await button(page, 'Constellation guide').click();
  // Vega belongs to Lyra, so its count rises and that of Cygnus stays at 0.
  await expect(button(page, 'Fly to Lyra')).toContainText('1/6');
  await expect(button(page, 'Fly to Cygnus')).toContainText('0/6');
});
