/*
 * Plays two mini-apps from saves seeded through the stored fixture, then reads storage back to see
 * what was kept. The stream must count a thought without keeping its words, while the mantra must
 * keep the user's own words and credit repetitions to the right mantra. The page clock is run
 * forward by hand, so leaves and breaths need no real waiting. Checks on what is saved poll first,
 * because a write can land after the screen has changed.
 */
import { expect, stored, test } from './app';

const settings = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };
/**
 * A word unlikely to turn up in the app's own texts or keys, so finding it in storage means the
 * thought leaked.
 */
const RARE = 'quincunx';

// Fewer points are drawn sooner, and the water has not so far to go.
test.use({ viewport: { width: 320, height: 480 } });

test.describe('leaves on a stream', () => {
  test.use({
    stored: { ...settings, 'ombri.save.leaves-on-stream': { v: 1, released: 4, speed: 'steady', drifting: false, prefix: true } },
  });

  test('a thought floats away, is counted, and is written down nowhere', async ({ page }) => {
    await page.goto('/play/leaves-on-stream');
    const bar = page.getByRole('textbox', { name: 'A thought, a worry, a feeling…' });
    const send = page.getByRole('button', { name: 'Place it on a leaf' });
    await expect(page.getByText('Sit by the stream')).toBeVisible();
    // Three spaces are not a thought: the button must stay disabled although the field has
    // content.
    await bar.fill('   ');
    await expect(send).toBeDisabled();
    await bar.fill(`${RARE} 😟`);
    await page.waitForTimeout(600); // while it stands there, a draft would be saved
    await bar.press('Enter');
    await expect(bar).toHaveValue('');
    await expect(page.getByText('Sit by the stream')).toBeHidden();

    await page.clock.runFor(11_000);
    await expect(page.getByText('1 leaf floated away')).toBeVisible();
    await page.getByRole('button', { name: 'Finish' }).click();
    await expect(page.getByText('1 thought floated by')).toBeVisible();
    // The seed says 4 released, so one leaf makes 5. Once this has arrived, the snapshot below
    // includes the finished save.
    await expect.poll(async () => (await stored(page))['ombri.save.leaves-on-stream']?.released).toBe(5);

    const all = await stored(page);
    expect(all['ombri.journal']?.released).toEqual([expect.objectContaining({ method: 'leaves-on-stream' })]);
    // Joins the app's storage, both web storages and the address into one text, so a single search
    // covers them.
    const kept = JSON.stringify(all) + (await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }) + location.href));
    expect(kept).not.toContain(RARE);
  });
});

test.describe('mantra', () => {
  test.use({ stored: { ...settings, 'ombri.save.mantra-repeat': { v: 1, goal: 27, count: 25, totals: { om: 25 }, pace: 'quick' } } });

  test('taps and breaths are counted up to the goal, for words of one’s own', async ({ page }) => {
    await page.goto('/play/mantra-repeat');
    // Finds the scene by its words and its count together, so one lookup checks both.
    const scene = (words: string, count: number) =>
      page.getByRole('button', { name: `${words}. Tap to count a repetition. Count ${count}.` });
    await scene('Om', 25).click({ position: { x: 80, y: 200 } });
    await expect(scene('Om', 26)).toBeVisible();

    // The exact match is needed because the scene button's name also begins with Om.
    await page.getByRole('button', { name: 'Om', exact: true }).click();
    await page.getByRole('textbox', { name: 'Write your own mantra' }).fill(' Let / go ');
    await page.waitForTimeout(450);
    await page.getByRole('button', { name: 'Use my mantra' }).click();
    // The spaces at the ends are trimmed, the slash stays, and the count of 26 carries over to the
    // new words.
    await expect(scene('Let / go', 26)).toBeVisible();

    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('tab', { name: 'Each breath' }).click();
    await page.keyboard.press('Escape');
    await page.clock.runFor(8000);
    await expect(page.getByText('27 repetitions')).toBeVisible();
    await page.clock.runFor(8000); // no breath counts while the words echo
    await page.getByRole('button', { name: 'Start a fresh count' }).click();
    await expect(scene('Let / go', 0)).toBeVisible();

    const kept = async () => (await stored(page))['ombri.save.mantra-repeat'];
    await expect.poll(async () => (await kept())?.count).toBe(0);
    // The tap raised om from 25 to 26, and one breath under the new words brought the count to the
    // goal of 27. A custom total of 1 shows that the further eight seconds added nothing, and that
    // a fresh count clears the count but not the totals.
    expect(await kept()).toMatchObject({ mantra: 'custom', custom: 'Let / go', totals: { om: 26, custom: 1 } });
  });
});
