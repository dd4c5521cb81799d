import { live, settle } from '../../shared/stage/live.testing';
import { FREE, KEYS } from './looks';
import {
  calledKey,
  FIRST,
  FOLDS,
  type Kept,
  leavePiano,
  movePiano,
  newPiano,
  openLid,
  type Piano,
  type PianoEvent,
  placePiano,
  resting,
  shutLid,
  stepPiano,
  touchPiano,
} from './sim';
import { weatherOf } from './weather';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };
const pianoIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) => newPiano({ ...FIRST, ...kept }, placePiano(room), still);

const at = ({ place }: Piano, x: number, y: number) => [place.x + x * place.scale, place.y + y * place.scale] as const;
function tap(piano: Piano, key: number, y = KEYS[key].black ? 70 : 130) {
  touchPiano(piano, 1, ...at(piano, KEYS[key].x, y));
  leavePiano(piano, 1);
}
const notesOf = (events: PianoEvent[]) => events.flatMap((event) => (event.what === 'note' ? [event.key] : []));

test.each([30, 60, 120])('at %i steps a second the piano remembers eight notes, fewer each time, and shuts', (rate) => {
  const piano = pianoIn(SMALL);
  for (const key of [0, 2, 4, 7, 9, 7, 4, 2, 0]) {
    tap(piano, key);
    live(piano, stepPiano, 0.4, { rate });
  }
  const events = settle(piano, stepPiano, resting, 120, rate);
  expect(notesOf(events)).toEqual([2, 4, 7, 9, 7, 4, 2, 0, 9, 7, 4, 2, 0, 2, 0, 0]);
  expect(events.filter(({ what }) => what === 'lid' || what === 'sits').map(({ what }) => what)).toEqual(['lid', 'sits']);
});

test.each([SMALL, WIDE])('in a window of $width × $height any finger finds a note, hard or soft, and the felt moves the octave', (room) => {
  const piano = pianoIn(room);
  for (let key = 0; key < KEYS.length; key++) tap(piano, key);
  tap(piano, 7, 60);
  tap(piano, 7, 165);
  const notes = piano.events.flatMap((event) => (event.what === 'note' ? [event] : []));
  expect(notes).toHaveLength(15);
  expect(notes.every(({ key }) => FREE.includes(key))).toBe(true);
  expect(notes[14].loud).toBeGreaterThan(1.8 * notes[13].loud);

  for (const [side, octave] of [
    [-220, -1],
    [220, 1],
  ]) {
    touchPiano(piano, 2, ...at(piano, side < 0 ? 170 : -180, 24));
    movePiano(piano, 2, ...at(piano, 0, 24));
    live(piano, stepPiano, 0.5);
    movePiano(piano, 2, ...at(piano, side, 24));
    live(piano, stepPiano, 0.5);
    leavePiano(piano, 2);
    live(piano, stepPiano, 0.5);
    expect(piano.octave).toBe(octave);
  }
  piano.events = [];
  for (let key = 0; key < KEYS.length; key++) tap(piano, key);
  expect(notesOf(piano.events)).toEqual(KEYS.map((_, key) => key));
  const { place, still, caller, ...kept } = piano;
  expect(newPiano({ ...FIRST, ...kept }, place, still).octave).toBe(1);
});

test('the second evening holds an old tune, the third a robin that likes to be answered', () => {
  const piano = pianoIn(SMALL, { over: true });
  openLid(piano);
  live(piano, stepPiano, 1);
  for (let n = 0; n < 42; n++) {
    tap(piano, calledKey(piano) ?? -1);
    const events = live(piano, stepPiano, 0.3);
    expect(events.some(({ what }) => what === 'tune')).toBe(n === 41);
  }
  expect([piano.tune, piano.stars]).toEqual([{ tune: 1, at: 0 }, 1]);

  piano.over = true;
  openLid(piano);
  for (let verse = 0; verse < 4; verse++) {
    expect(notesOf(settle(piano, stepPiano, ({ caller }) => !caller.sings))).toEqual(piano.caller.phrase);
    expect(new Set(piano.caller.phrase).size).toBeGreaterThan(1);
    for (const key of [...piano.caller.phrase]) {
      tap(piano, key);
      live(piano, stepPiano, 0.3);
    }
    expect(piano.caller.verse).toBe(verse + 1);
  }
});

test('whoever has played enough shuts the lid, and the birds come within seconds', () => {
  const piano = pianoIn(SMALL);
  shutLid(piano);
  expect(piano.over).toBe(false); // nobody has played
  for (const key of [0, 4, 7]) tap(piano, key);
  touchPiano(piano, 1, ...at(piano, KEYS[9].x, 130));
  shutLid(piano);
  const events = live(piano, stepPiano, 8);
  expect([notesOf(events).length, events.filter(({ what }) => what === 'lid' || what === 'sits').length]).toEqual([4, 2]);
});

test.each([
  ['leaves', 7, 0.25],
  ['snow', 7, 1],
  ['rain', 2, 0.5],
  ['balloon', 9, 0.5],
])('the night brings %s to who played so', (weather, key, pause) => {
  const piano = pianoIn(SMALL);
  for (let n = 0; n < 8; n++) {
    tap(piano, key);
    live(piano, stepPiano, pause);
  }
  expect(weatherOf(piano.notes)).toBe(weather);
});

test('wild hands, less motion and broken saves leave a piano that comes to rest', () => {
  const piano = pianoIn(SMALL, { felt: [1, 2], evening: 5 }, true);
  for (const id of [1, 2, 3]) touchPiano(piano, id, 60 * id, 420);
  live(piano, stepPiano, 8, {
    each: (s) => {
      for (const id of [1, 2, 3]) movePiano(piano, id, 180 + 170 * Math.sin(9 * s + id), 440 + 90 * Math.cos(7 * s));
    },
  });
  for (const id of [1, 2, 3]) leavePiano(piano, id);
  expect(piano.felt).toHaveLength(FOLDS + 1);
  expect(piano.notes).toHaveLength(8);
  settle(piano, stepPiano, resting, 120);
  expect([piano.over, piano.lid]).toEqual([true, 1]);
});
