import { live, settle } from '../../shared/stage/live.testing';
import { downTyping, moveTyping, upTyping } from './hands';
import { LETTERS, WAYS, wayOf } from './letters';
import { overnight } from './overnight';
import { setPage } from './page';
import { placeKeys } from './places';
import { FIRST, newTyping, nextLetter, resting, stepTyping, type Typing, type TypingEvent, takeOut, typeLine } from './sim';
import { TYPE } from './type';
import { readPage } from './words';

const WIDE = placeKeys({ width: 412, height: 915, top: 92, bottom: 891, still: false });
const SMALL = placeKeys({ width: 360, height: 640, top: 76, bottom: 624, still: false });
const sheet = (letter: number, typed = 0) => ({ ...FIRST, letter, typed });

/** One tap of a key, quick or slow. */
function tap(typing: Typing, n: number, seconds = 0.05, rate = 60) {
  const { left, back, unit } = typing.place;
  downTyping(typing, 1, left + (0.5 + (n % 5)) * unit, back + 1.9 * unit);
  const events = live(typing, stepTyping, seconds, { rate });
  upTyping(typing, 1);
  return [...events, ...live(typing, stepTyping, 0.05, { rate })];
}

/** What a line waits for, by hand. */
function goOn(typing: Typing) {
  const { place, ball } = typing;
  if (typing.waits === 'ball') {
    downTyping(typing, 2, ball.at, place.rail);
    for (let x = ball.at; x > place.left; x -= 20) moveTyping(typing, 2, x, place.rail);
    upTyping(typing, 2);
  }
  if (typing.waits === 'knob') {
    downTyping(typing, 2, place.left - 4, place.rail);
    for (let n = 1; n < 8; n++) moveTyping(typing, 2, place.left - 4, place.rail - (n * place.sheet.line) / 4);
    upTyping(typing, 2);
  }
}

/** Types until a letter lies there to be read. */
function finish(typing: Typing, rate = 60) {
  const events: TypingEvent[] = [];
  for (let n = 0; typing.phase !== 'lies' && n < 900; n++) {
    events.push(...tap(typing, n, 0.05, rate));
    goOn(typing);
  }
  return events;
}

test.each(WAYS.map((way, letter) => ({ way, letter })))(
  'a letter that $way gets finished on both sizes, and brings the next',
  ({ letter }) => {
    for (const [place, rate] of [
      [WIDE, 60],
      [SMALL, 30],
      [SMALL, 120],
    ] as const) {
      const typing = newTyping({ ...sheet(letter), dress: [0, 1, 1, 0, 0, 0][letter] }, place);
      const lies = finish(typing, rate).find((event) => event.what === 'lies');
      expect(lies?.what === 'lies' && readPage(lies.page, lies.page.hand.length)).toBe(readPage(sheet(letter)));
      expect(typing.page.rows.at(-1)).toBeLessThanOrEqual(14);
      nextLetter(typing);
      settle(typing, stepTyping, (now) => now.phase === 'types');
      expect([typing.page.letter, typing.typed]).toEqual([letter + 1, 0]);
    }
  },
);

test('all forty can be typed, fit the sheet, and leave something where all is taken away', () => {
  expect(LETTERS).toHaveLength(40);
  LETTERS.forEach(({ text, shape }, letter) => {
    const { signs, rows, strokes } = setPage(sheet(letter));
    expect([...text].filter((sign) => sign !== ' ' && !TYPE.includes(sign)).filter((sign) => !'[]'.includes(sign))).toEqual([]);
    expect(Math.min(...signs.map(({ column }) => column))).toBeGreaterThan(-0.7);
    expect(Math.max(...signs.map(({ column }) => column))).toBeLessThan(24.7);
    expect(rows.at(-1)).toBeLessThan(12);
    expect(strokes).toBeGreaterThan(115);
    if (shape) expect(rows).toHaveLength(shape.length);
    if (wayOf(letter) === 'strips') expect(signs.length - strokes).toBeGreaterThan(25);
  });
  expect(readPage(sheet(5))).toBe('Dear I think of you at every tap Yours, the waterworks');
});

test('the typewriter waits for its ball, and a roller that sticks for its knob', () => {
  const typing = newTyping({ ...sheet(2), dress: 1 }, WIDE);
  for (let n = 0; !typing.waits; n++) tap(typing, n);
  const { typed } = typing;
  expect(tap(typing, 0)).toContainEqual({ what: 'waits', for: 'ball' });
  expect(typing.typed).toBe(typed);
  goOn(typing);
  expect(typing.waits).toBeUndefined();
  expect(typing.page.rows[1]).toBe(1.75);
  expect(typing.page.rows[2]).toBe(2.75);
});

test('an answer writes itself, waits for a finger, and remarks on it', () => {
  const typing = newTyping(sheet(3), WIDE);
  live(typing, stepTyping, 6);
  const { typed } = typing;
  expect(typed).toBeGreaterThan(8);
  downTyping(typing, 1, WIDE.left + WIDE.unit / 2, WIDE.back + 2 * WIDE.unit);
  const happened = live(typing, stepTyping, 3);
  expect(typing.typed).toBe(typed + 1);
  expect(happened.map(({ what }) => what)).toContain('aside');
  upTyping(typing, 1);
  live(typing, stepTyping, 120);
  expect(readPage(typing.drawer[0], typing.drawer[0].hand.length)).toContain('(Is that your finger?)');
});

test('a pulled key changes all others, and finished letters come out of the slot', () => {
  const typing = newTyping(sheet(0), WIDE, [sheet(3), sheet(4)]);
  const [x, y] = [WIDE.left + 1.5 * WIDE.unit, WIDE.back + 2 * WIDE.unit];
  downTyping(typing, 1, x, y);
  live(typing, stepTyping, 0.5);
  for (let n = 1; n < 10; n++) moveTyping(typing, 1, x, y - 10 * n);
  upTyping(typing, 1);
  settle(typing, stepTyping, resting);
  expect(typing.keys.every(({ dress }) => dress === 1)).toBe(true);
  takeOut(typing);
  live(typing, stepTyping, 0.1);
  settle(typing, stepTyping, resting);
  expect(typing.old?.page.letter).toBe(4);
  takeOut(typing);
  live(typing, stepTyping, 0.1);
  settle(typing, stepTyping, resting);
  expect(typing.old?.page.letter).toBe(3);
  downTyping(typing, 1, x, y);
  upTyping(typing, 1);
  live(typing, stepTyping, 2);
  expect([typing.old, typing.typed]).toEqual([undefined, 1]);
});

test('without a finger it goes line by line', () => {
  const typing = newTyping(sheet(0), WIDE);
  typeLine(typing);
  const events = live(typing, stepTyping, 3);
  expect(events.filter(({ what }) => what === 'line')).toHaveLength(1);
  expect(readPage(sheet(0), typing.typed)).toBe('Dear you, tonight I');
});

test('on another day there is one line more, which breaks off in the middle of a word', () => {
  const left = { ...sheet(0, 20), hand: '', day: '2026-05-01' };
  expect(overnight(left, '2026-05-01')).toBe(left);
  const found = overnight(left, '2026-05-02');
  expect(readPage(found, found.typed)).toBe('Dear you, tonight I winked at forty ships. One winked b');
  LETTERS.forEach((_, letter) => {
    const before = { ...left, letter, typed: 30 };
    expect(overnight(before, '2026-05-02').typed).toBeLessThan(setPage(before).strokes);
  });
});
