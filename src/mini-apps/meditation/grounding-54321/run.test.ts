/*
 * Walks a run through its steps as pure functions, with no screen and no clock: items come in or a
 * sense is skipped, `movedOn` ends each pause, and times are handed in as numbers. The functions
 * return a run instead of altering the one they get, so the tests can share `NEW_RUN`. Where
 * `toBe` compares runs or drafts, the very same object has to come back.
 */
import {
  changed,
  countOf,
  fillsOf,
  goingOn,
  isFinished,
  isOpen,
  movedOn,
  NEW_RUN,
  NO_DRAFT,
  type Run,
  skipped,
  withItem,
  withoutLast,
} from './run';
import { journalText, SENSES, TOTAL } from './senses';

const withItems = (run: Run, ...items: string[]) => items.reduce(withItem, run);

test('a full sense settles, leaves time for a breath, and gives way to the next', () => {
  const four = withItems(NEW_RUN, 'lamp', 'cup', 'door', 'sky');
  expect(isOpen(four)).toBe(true);
  const five = withItem(four, 'cat');
  expect(five.phase).toBe('settle');
  expect(movedOn(five)).toMatchObject({ phase: 'interlude', index: 0 });
  expect(movedOn(movedOn(five))).toMatchObject({ phase: 'input', index: 1 });
});

test('a skipped sense goes straight to the breath, and the last one to the end', () => {
  let run = NEW_RUN;
  for (let sense = 0; sense < 4; sense++) {
    expect(skipped(run).phase).toBe('interlude');
    run = movedOn(skipped(run));
  }
  // On the last sense a skip settles, and from there `movedOn` takes index 4 to 5, the number of
  // senses, with no breath between.
  expect(skipped(run).phase).toBe('settle');
  run = movedOn(skipped(run));
  expect(isFinished(run)).toBe(true);
  expect(countOf(run)).toBe(0);
  expect(fillsOf(run)).toEqual([0.35, 0.35, 0.35, 0.35, 0.35]);
  expect(journalText(run.lists)).toBe('I could see: —\nI could feel: —\nI could hear: —\nI could smell: —\nI could taste: —');
});

test('a run that was left goes on for an hour', () => {
  const draft = { run: withItem(NEW_RUN, 'lamp'), text: 'cu', at: 1000 };
  // Left at 1000: after 3,599,000 ms it still goes on, after exactly 3,600,000 it doesn't.
  expect(goingOn(draft, 3_600_000)).toBe(draft);
  expect(goingOn(draft, 3_601_000)).toBe(NO_DRAFT);
  expect(changed(draft, { text: '', run: withoutLast(draft.run) }, 2000)).toBe(NO_DRAFT);
  expect(goingOn({ ...draft, run: { ...draft.run, lists: [] } }, 1000)).toBe(NO_DRAFT);
  const ended = { ...draft, run: { ...draft.run, index: SENSES.length } };
  // A finished run stays only for an opening no later than its last change, here at 1000.
  expect([goingOn(ended, 999), goingOn(ended, 1001)]).toEqual([ended, NO_DRAFT]);
});

test('the same thing is not taken twice in one sense, whatever its letters', () => {
  const run = withItem(NEW_RUN, 'lamp');
  expect(withItem(run, 'Lamp')).toBe(run);
  expect(withItem(movedOn(skipped(run)), 'Lamp').lists[1]).toEqual(['Lamp']);
  expect(withoutLast(run)).toEqual(NEW_RUN);
});

test('petals fill with their sense', () => {
  const run = withItems(movedOn(skipped(withItem(NEW_RUN, 'lamp'))), 'wool', 'air');
  // One of five is 0.2, raised to the 0.35 of a sense that is over; two of four is 0.5.
  expect(fillsOf(run)).toEqual([0.35, 0.5, 0, 0, 0]);
});

test('there are fifteen things to find, and no idea twice for one sense', () => {
  expect(TOTAL).toBe(15);
  for (const { ideas } of SENSES) expect(new Set(ideas).size).toBe(ideas.length);
});
