/*
 * Begins with a stored gratitude, a low mood and a finished activity, and then adds, finds,
 * deletes, filters and shares through the page. Each test gets this start afresh, save for the
 * broken journal, which brings its own. Reloads show what was really kept or really removed.
 */
import { button, expect, stored, test } from './app';

/**
 * The offset is in the text, so this is 19:00 UTC wherever the test runs.
 */
const YESTERDAY = Date.parse('2026-03-07T20:00:00+01:00');

test.use({
  stored: {
    'ombri.settings': { onboarded: true },
    'ombri.journal': {
      gratitude: [{ id: 'tea', at: YESTERDAY, text: 'Tea in the garden' }],
      moods: [{ id: 'low', at: YESTERDAY, mood: 2, emotions: ['Tired'], source: 'today' }],
    },
    'ombri.progress': { completions: { 'car-wash': { count: 1, last: YESTERDAY, items: { 'Red van': 1 } } } },
  },
});

test('a mood stands in the journal, is found, and goes when the user is sure', async ({ page }) => {
  await page.goto('/');
  await button(page, 'I feel great').click();
  await page.getByRole('tab', { name: 'Journal' }).click();
  const mood = button(page, /^Mood, Feeling great/);
  const thanks = button(page, /^Gratitude, Grateful for/);
  await expect(mood).toBeVisible();
  await expect(thanks).toBeVisible();

  await button(page, 'Search your journal').click();
  const field = page.getByRole('textbox', { name: 'Search your journal' });
  await expect(field).toBeFocused();
  // Capitals must find the entry labelled Feeling great, so the search ignores case. The keys go
  // to whatever has the focus, which is why that is checked first.
  await page.keyboard.type('GREAT');
  await expect(thanks).toBeHidden();
  await mood.click();
  await expect(page.getByText('Mood 5 of 5')).toBeVisible();

  await button(page, 'Delete').click();
  await button(page, 'Keep').click();
  await expect(page.getByText('Delete this mood?')).toBeHidden();
  await button(page, 'Delete').click();
  await expect(page.getByText('Delete this mood?')).toBeVisible();
  // The button that opened the question may match the name too; last() takes the later one in the
  // document, which confirms.
  await button(page, 'Delete').last().click();
  // The search still holds GREAT, and its one match is gone. After the reload the gratitude is
  // back in view, so the search was not kept.
  await expect(page.getByText('Nothing matches')).toBeVisible();

  await page.reload();
  await expect(thanks).toBeVisible();
  await expect(mood).toBeHidden();
});

test.describe('a journal with a broken record, in a list', () => {
  const tea = { id: 'tea', at: YESTERDAY, text: 'Tea in the garden' };
  // The journal lies inside an array, and its second gratitude has neither id nor time. The first
  // one must still be readable.
  test.use({ stored: { 'ombri.settings': { onboarded: true }, 'ombri.journal': [{ gratitude: [tea, { text: 'No time' }], moods: [] }] } });

  test('shows the rest, says so, and forgets what is deleted everywhere', async ({ page }) => {
    // As one text, the copy can be searched at any depth, whatever its shape.
    const copy = async () => JSON.stringify((await stored(page))['ombri.journal.unread']);
    await page.goto('/journal');
    const note = button(page, 'A part of your journal could not be read. Everything else is here.');
    await note.click();
    await expect(note).toBeHidden();
    expect(await copy()).toContain('Tea in the garden');

    await button(page, /^Gratitude, Grateful for/).click();
    await button(page, 'Delete').click();
    await page.waitForTimeout(450);
    await button(page, 'Delete').last().click();
    // Deleting an entry has to clear it from the copy of the unread journal too, or its words
    // would stay in the store.
    await expect.poll(copy).not.toContain('Tea');
    await page.reload();
    await expect(page.getByText('Nothing here yet')).toBeVisible();
  });
});

test('a day of the calendar shows its entries alone', async ({ page }) => {
  await page.goto('/journal');
  // The stored mood 2 is called Low in the calendar.
  await button(page, 'Saturday 7 March, mood Low').click();
  await expect(page.getByText('Showing Saturday 7 March')).toBeInViewport();

  // However few they are, they begin at the top, and nothing moves while the user types.
  const top = async () => (await page.getByRole('heading', { name: 'Entries' }).boundingBox())?.y;
  // boundingBox measures from the top of the viewport, so less than 20 means that the heading has
  // been scrolled up to the edge. Polling allows for the scrolling.
  await expect.poll(top).toBeLessThan(20);
  await button(page, 'Search your journal').click();
  await page.getByRole('textbox', { name: 'Search your journal' }).fill('zebra');
  await expect(page.getByText('Nothing matches')).toBeVisible();
  expect(await top()).toBeLessThan(20);

  await button(page, 'Previous month').click();
  await expect(page.getByText('February 2026')).toBeVisible();
  await button(page, 'Show all days').click();
  await expect(page.getByText('Showing Saturday 7 March')).toBeHidden();
});

test('something finished can be taken away as a picture', async ({ page }) => {
  await page.goto('/you');
  // The wait begins before the click, as a download that starts at once would otherwise be missed.
  const download = page.waitForEvent('download');
  await button(page, 'Share').click();
  expect((await download).suggestedFilename()).toContain('Red van');
});
