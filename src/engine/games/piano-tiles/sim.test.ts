import { live, settle } from '../../shared/stage/live.testing';
import { LANE, placeRibbon } from './layout';
import { FIRST, type Kept, laySong, newRibbon, playNext, type Ribbon, type RibbonEvent, resting, stepRibbon, touchRibbon } from './sim';
import { songAt } from './songs';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };
const ribbonIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) =>
  newRibbon({ ...FIRST, ...kept }, placeRibbon(room), still);

const tapLane = (ribbon: Ribbon, lane: number) => {
  const { x, line, scale } = ribbon.place;
  touchRibbon(ribbon, 1, x + (lane - 1) * LANE * scale, line + 30 * scale);
};
const pitches = (events: RibbonEvent[], wanted: RibbonEvent['what']) =>
  events.flatMap((event) => (event.what === wanted && 'pitch' in event ? [event.pitch] : []));

test.each([30, 60, 120])('at %i steps a second it waits, follows a hand, and draws its picture', (rate) => {
  const ribbon = ribbonIn(SMALL);
  const waiting = settle(ribbon, stepRibbon, resting, 20, rate);
  expect([waiting.length, ribbon.at]).toEqual([0, expect.closeTo(0, 1)]);

  const { notes, under } = ribbon.song;
  const events = notes.flatMap(({ lane }) => {
    tapLane(ribbon, lane);
    return live(ribbon, stepRibbon, 0.5, { rate });
  });
  events.push(...settle(ribbon, stepRibbon, resting, 30, rate));
  expect(pitches(events, 'note')).toEqual(notes.map(({ pitch }) => pitch));
  expect(pitches(events, 'under')).toEqual(under.map(({ pitch }) => pitch));
  expect(ribbon.pace).toBeCloseTo(2, 0);
  expect(ribbon.best).toBeGreaterThan(20);
  expect(events.filter(({ what }) => what === 'over' || what === 'through')).toHaveLength(2);

  // The picture plays the tune under a finger.
  const { bends, first } = ribbon.place.drawings.star;
  touchRibbon(ribbon, 1, bends[first + 20].x, bends[first + 20].y);
  expect(pitches(ribbon.events, 'stroked')).toHaveLength(1);
});

test('each round asks for something else, and all songs can be played, in time or wildly', () => {
  for (let round = 0; round < 24; round++) {
    const ribbon = ribbonIn(round % 2 ? SMALL : WIDE, { round }, round % 5 === 0);
    const { notes, rows, title } = ribbon.song;
    let taps = 0;
    const events = live(ribbon, stepRibbon, 90, {
      rate: 20,
      each: (s) => {
        if (s > 1 && ribbon.next < notes.length) tapLane(ribbon, taps++ % 3);
      },
    });
    expect([title, ribbon.next, pitches(events, 'second').length > 0]).toEqual([title, notes.length, round % 3 === 2]);
    expect(notes[notes.length - 1].row).toBeLessThan(rows);
  }
  expect(songAt(0).drawing).not.toBe(songAt(1).drawing);
  expect(new Set(Array.from({ length: 24 }, (_, round) => songAt(round).title)).size).toBe(24);

  const [right, wrong] = [0, 1].map((off) => {
    const ribbon = ribbonIn(SMALL, { round: 1 });
    tapLane(ribbon, (ribbon.song.notes[0].lane + off) % 3);
    expect([ribbon.flowing[0], ribbon.streak]).toEqual([off === 0, 1]); // the drawing is golden where gold was hit
    const [event] = ribbon.events;
    return event.what === 'note' ? event.loud : 0;
  });
  expect(wrong).toBeCloseTo(right / 2);

  // A second voice comes for whoever looks, in the first song too.
  const sung = [0, 1].map((off) => {
    const ribbon = ribbonIn(SMALL);
    for (const { lane } of ribbon.song.notes.slice(0, 5)) tapLane(ribbon, (lane + off) % 3);
    return ribbon.events.filter((event) => event.what === 'note' && event.below !== undefined).length;
  });
  expect(sung).toEqual([2, 0]);
});

test('a dozing ladybird flies when its own key is hit, and hops on when it is not', () => {
  for (let round = 0; round < 24; round++) {
    const { notes } = songAt(round);
    const nap = notes.findIndex(({ run }) => run);
    expect([round, nap > 0]).toEqual([round, true]);
    for (const off of [0, 1]) {
      const ribbon = ribbonIn(SMALL, { round, next: nap - 1 });
      playNext(ribbon);
      expect(ribbon.bug.to).toBe(nap);
      live(ribbon, stepRibbon, 0.6);
      tapLane(ribbon, (notes[nap].lane + off) % 3);
      expect([ribbon.events.some(({ what }) => what === 'woken'), ribbon.bug.flies]).toEqual([off === 0, off === 0]);
      live(ribbon, stepRibbon, 2);
      expect(ribbon.bug).toMatchObject({ hop: 1, to: Math.min(notes.length - 1, nap + (off ? 3 : 5)) });
    }
  }
});

test('it goes on in the middle of a song, and after its end', () => {
  const ribbon = ribbonIn(SMALL, { round: 2 });
  for (let n = 0; n < 9; n++) {
    playNext(ribbon);
    live(ribbon, stepRibbon, 0.4);
  }
  const found = ribbonIn(WIDE, { round: 2, next: ribbon.next, streak: 3 });
  expect([found.next, found.song.title, found.streak]).toEqual([9, 'Greensleeves', 3]);
  expect(pitches(live(found, stepRibbon, 3), 'note')).toEqual([]);

  const done = ribbonIn(SMALL, { next: 999, flowing: 'broken' });
  settle(done, stepRibbon, resting);
  laySong(done, newRibbon({ ...FIRST, round: 1 }, done.place, false));
  expect([done.next, done.over, done.song.title]).toEqual([0, -1, 'Silent Night']);
});
