/*
 * Checks that sky lanterns and northern lights remember what somebody did, each from its own saved
 * state. Both change something on the screen, poll storage until it is there, and reload. The
 * lantern test then goes on to fill the sky up to its limit.
 */
import { button, expect, stored, test } from './app';

const settings = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };

// Fewer points are drawn sooner.
test.use({ viewport: { width: 320, height: 560 } });

test.describe('sky lanterns', () => {
  const quiet = { v: 1, wishes: [], total: 0, ambient: 'none', vol: 0.5, density: 'few' };
  test.use({ stored: { ...settings, 'ombri.save.sky-lanterns': quiet } });

  test('a wish is released, and the next night sent up again', async ({ page }) => {
    const saved = async () => (await stored(page))['ombri.save.sky-lanterns'];
    await page.goto('/play/sky-lanterns');
    const field = page.getByRole('textbox', { name: 'Your wish' });
    await field.fill('  للجميع 🌷 be well ');
    await button(page, 'Release').click();
    await expect(field).toHaveValue('');
    await expect(page.getByText('“للجميع 🌷 be well”')).toBeVisible();
    // The spaces around the wish are gone, while the Arabic and the emoji are kept. The save has
    // to be there before the reload.
    await expect.poll(saved).toMatchObject({ total: 1, wishes: [{ text: 'للجميع 🌷 be well' }] });

    await page.reload();
    await button(page, 'Your wishes').click();
    await expect(page.getByText('1 lantern released in all')).toBeVisible();
    await page.waitForTimeout(500); // a sheet takes no hurried taps
    await button(page, 'للجميع 🌷 be well').click();
    await expect(page.getByText('“للجميع 🌷 be well”')).toBeVisible();
    // Sending up an old wish counts as a new release: the total and the list both grow to two.
    await expect.poll(saved).toMatchObject({ total: 2, wishes: [{}, {}] });

    // Eleven more join the one sent up since the reload, which makes twelve aloft.
    for (let aloft = 1; aloft < 12; aloft++) {
      await field.fill(`Wish ${aloft}`);
      await field.press('Enter');
      await expect(field).toHaveValue('');
    }
    await field.fill('One too many');
    await field.press('Enter');
    // A full sky refuses the wish and leaves the words in the field, so nothing typed is lost.
    await expect(field).toHaveValue('One too many');
    // One before the reload, one sent again and eleven from the loop; the refused one is not
    // counted.
    await expect.poll(saved).toMatchObject({ total: 13 });
  });
});

test.describe('northern lights', () => {
  test.use({ stored: settings });

  test('the colours that somebody chose are there the next night', async ({ page }) => {
    await page.goto('/play/northern-lights');
    await button(page, 'Settings').click();
    await page.getByRole('tab', { name: 'Violet' }).click();
    await page.getByRole('tab', { name: 'Stay' }).click();
    // The tabs are stored as an index and a flag: "Violet" as 2, "Stay" as no evolving.
    await expect.poll(async () => (await stored(page))['ombri.save.northern-lights']).toMatchObject({ palette: 2, evolve: false });
    await page.reload();
    await button(page, 'Settings').click();
    await expect(page.getByRole('tab', { name: 'Violet' })).toHaveAttribute('aria-selected', 'true');
  });
});
