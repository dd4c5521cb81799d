import { live, settle } from '../../shared/stage/live.testing';
import { fiveNotes } from '../../shared/voice/notes';
import { waitingTune } from '../../shared/voice/waiting';
import { BODY, placeBody, TINES, tineLength, tineX } from './layout';
import { type Kalimba, type KalimbaEvent, leaveKalimba, moveKalimba, newKalimba, replay, resting, stepKalimba, touchKalimba } from './sim';
import { NEW_PLAY, OWN_TUNE, type Play } from './talk';

const WINDOW = { width: 412, top: 52, bottom: 915 };
let kalimba: Kalimba;
const open = (kept: Partial<Play> = {}, room = WINDOW) => {
  kalimba = newKalimba({ ...NEW_PLAY, ...kept }, placeBody(room), false);
};
beforeEach(() => open());

const endOf = (at: number): [number, number] => {
  const { x, y, width } = kalimba.place;
  return [x + tineX(at) * width, y + (BODY.bridge + tineLength(at) - 0.03) * width];
};

type Pluck = Extract<KalimbaEvent, { what: 'pluck' }>;
const plucksIn = (events: KalimbaEvent[], mouse = false) =>
  events.filter((event): event is Pluck => event.what === 'pluck' && (event.by === 'mouse') === mouse).map(({ at }) => at);
const wait = (seconds: number) => live(kalimba, stepKalimba, seconds);

const play = (...tines: number[]) => {
  for (const at of tines) {
    touchKalimba(kalimba, 1, ...endOf(at));
    leaveKalimba(kalimba, 1);
    wait(0.3);
  }
};
/** Plays what is golden, until nothing is. */
const follow = () => {
  for (let notes = 0; kalimba.called !== undefined && notes < 99; notes++) play(kalimba.called);
};

// Places as one sees them in a picture of each window, with seventeen dots in the wood.
test.each([
  {
    width: 360,
    height: 640,
    ends: { 0: [47, 285], 4: [180, 372], 5: [213, 345], 8: [313, 275] },
    hole: [180, 438],
    dots: [47, 543, 313, 553],
  },
  {
    width: 800,
    height: 600,
    ends: { 0: [273, 255], 4: [400, 340], 5: [431, 315], 8: [527, 245] },
    hole: [400, 405],
    dots: [273, 505, 527, 515],
  },
])('at $width × $height a thumb plays the tine and the dots that it sees, and covers the hole', ({ width, height, ends, hole, dots }) => {
  open({ last: Array.from({ length: 17 }, (_, dot) => dot % 9) }, { width, top: 52, bottom: height });
  for (const [tine, [x, y]] of Object.entries(ends)) {
    kalimba.events = [];
    touchKalimba(kalimba, 1, x, y);
    leaveKalimba(kalimba, 1);
    expect(plucksIn(kalimba.events)).toEqual([Number(tine)]);
  }
  kalimba.events = [];
  touchKalimba(kalimba, 1, hole[0], hole[1]);
  leaveKalimba(kalimba, 1);
  expect(kalimba.events).toEqual([
    { what: 'hand', covers: true },
    { what: 'hand', covers: false },
  ]);
  touchKalimba(kalimba, 1, dots[0], dots[1]);
  moveKalimba(kalimba, 1, dots[2], dots[3]);
  expect(plucksIn(kalimba.events)).toEqual(kalimba.burnt);
});

test.each(TINES.map((_, at) => at))('tine %i sounds at once under a thumb on its end, or a little beside it', (at) => {
  const [x, y] = endOf(at);
  touchKalimba(kalimba, 1, x, y);
  touchKalimba(kalimba, 2, x + 10, y + 12);
  expect(plucksIn(kalimba.events)).toEqual([at, at]);
});

test('a stroke over all plays each once, in order, also when it comes as one leap', () => {
  const [left, y] = endOf(0);
  touchKalimba(kalimba, 1, left, y - 80);
  moveKalimba(kalimba, 1, endOf(8)[0], y - 80);
  expect(plucksIn(kalimba.events)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8]);
});

test('a thumb that rests ends the note, and drawn over the end it plays it again', () => {
  const [x, y] = endOf(4);
  touchKalimba(kalimba, 1, x, y - 30);
  const events = wait(0.6);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['pluck', 'rest']));
  moveKalimba(kalimba, 1, x, y + 70);
  leaveKalimba(kalimba, 1);
  expect(plucksIn(kalimba.events)).toEqual([4]);
  settle(kalimba, stepKalimba, resting);
});

test('after the first phrase of a tune the mouse plays the next one in its rhythm, and waits for mine', () => {
  expect(plucksIn(settle(kalimba, stepKalimba, resting), true)).toEqual([]); // nothing sounds before a hand has come
  play(5, 3, 4);
  const moments: number[] = [];
  for (let frame = 0; frame < 4 * 60; frame++) moments.push(...plucksIn(wait(1 / 60), true).map(() => frame / 60));
  const [first, second, third] = moments;
  expect(moments).toHaveLength(3);
  expect(third - second).toBeCloseTo(second - first, 1);
  expect(kalimba.called).toBe(5);
  expect(plucksIn(settle(kalimba, stepKalimba, resting), true)).toEqual([]);
});

test('a tune goes into the wood and plays itself from there, and the next one waits', () => {
  const heard: KalimbaEvent[] = [];
  for (let phrase = 0; phrase < 4; phrase++) {
    follow();
    heard.push(...wait(4));
  }
  expect(heard).toContainEqual({ what: 'over', item: 'Hot Cross Buns' });
  heard.push(...settle(kalimba, stepKalimba, resting));
  const tune = waitingTune({ tune: 0, at: 0 }).notes.map((pitch) => TINES.findIndex((tine) => tine.pitch === pitch));
  expect(kalimba.burnt).toEqual(tune);
  expect(plucksIn(heard, true).join()).toContain(tune.join());
  expect(kalimba.talk.play).toMatchObject({ tune: 1, at: 0, free: [] });
  expect(kalimba.called).toBe(2);

  replay(kalimba);
  wait(0.5);
  play(8); // it listens as soon as somebody plays
  expect(plucksIn(wait(0.9), true)).toEqual([]);
});

test('whoever plays on their own gets an answer in the same rhythm, another one each time', () => {
  const answers = [0, 1, 2].map(() => {
    play(8, 7, 8, 6);
    return plucksIn(wait(3.5), true);
  });
  for (const answer of answers) expect(answer).toHaveLength(4);
  expect(new Set(answers.map(String)).size).toBe(3);
  // Each of them ends on a C.
  for (const answer of answers) expect(TINES[answer[3]].pitch % 12).toBe(fiveNotes('C4', 1)[0] % 12);
});

test('a tune that is left alone falls silent, asks once more from the beginning of its phrase, then makes way for another', () => {
  open({ at: 3 });
  play(5, 8, 8, 8, 8, 8);
  expect(kalimba.called).toBeUndefined();
  settle(kalimba, stepKalimba, resting);
  expect(kalimba.talk.play).toMatchObject({ tune: 0, at: 3 });
  play(8, 8, 8, 8, 8);
  settle(kalimba, stepKalimba, resting);
  expect(kalimba.talk.play).toMatchObject({ tune: 1, at: 0 });
});

test('forty notes of one’s own are a tune, in one’s own time', () => {
  const own = Array.from({ length: OWN_TUNE + 5 }, (_, i) => (i % 2 ? 8 : 7));
  play(...own);
  expect(settle(kalimba, stepKalimba, resting)).toContainEqual({ what: 'over', item: undefined });
  expect(kalimba.burnt).toEqual(own.slice(5));
  expect(kalimba.talk.play.pace.slice(0, -1)).toEqual(Array.from({ length: OWN_TUNE - 1 }, () => expect.closeTo(0.3, 1)));
});
