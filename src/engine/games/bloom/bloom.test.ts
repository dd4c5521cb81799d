import { FLAT, type Place, POST, placeRecord, RECORD } from './layout';
import { returned } from './returns';
import {
  type Bloom,
  type BloomEvent,
  GROOVES,
  grooveAt,
  leaveBloom,
  middleOf,
  moveBloom,
  NEW_PIECE,
  newBloom,
  ROUND_SECONDS,
  ROUNDS,
  resting,
  stepBloom,
  touchBloom,
  touchGroove,
} from './sim';

const PLACE: Place = { x: 200, y: 500, width: 400 };
let bloom: Bloom;
let seconds = 0;
let heard: (Extract<BloomEvent, { what: 'note' }> & { at: number })[] = [];
let told: string[] = [];

beforeEach(() => {
  bloom = newBloom(PLACE, false, NEW_PIECE);
  seconds = 0;
  heard = [];
  told = [];
});

function listen() {
  for (const event of bloom.events) {
    if (event.what === 'note') heard.push({ ...event, at: seconds + event.after });
    else told.push(event.what);
  }
  bloom.events = [];
}

function live(wanted: number, frame = 1 / 60) {
  for (const end = seconds + wanted; seconds < end; seconds += frame) {
    stepBloom(bloom, frame);
    listen();
  }
}

const touch = (r: number, turn: number) => {
  touchBloom(bloom, 1, PLACE.x + r * PLACE.width * Math.cos(turn), PLACE.y + r * PLACE.width * Math.sin(turn) * FLAT);
  leaveBloom(bloom, 1);
  listen();
};

test.each([60, 24])('one touch comes round seven times, on the beat at %i frames a second, and then the horn closes', (rate) => {
  touch(0.3, Math.PI / 2);
  live(80, 1 / rate);
  expect(heard.map(({ round }) => round)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
  const returns = heard.slice(1).map(({ at }) => at);
  for (let round = 1; round < ROUNDS; round++) expect(returns[round] - returns[round - 1]).toBeCloseTo(ROUND_SECONDS, 1);
  expect(told.filter((what) => what === 'closed')).toHaveLength(1);
  expect(bloom).toMatchObject({ piece: 1, petals: 0, sparks: [] });
  live(45);
  expect(resting(bloom)).toBe(true);
});

test('a petal draws in while its note fades, and opens wide again with a new one', () => {
  const open = () => bloom.horn[bloom.sparks[0].petal].open;
  touch(0.3, Math.PI / 2);
  live(3);
  const young = open();
  live(45);
  expect(open()).toBeLessThan(young - 0.1);
  for (let i = 0; i < 8; i++) touch(0.2 + 0.02 * i, Math.PI / 2);
  live(3);
  expect(open()).toBeGreaterThan(young - 0.05);
});

test('the spark stays under the finger that made it', () => {
  touch(0.3, Math.PI / 2);
  // A quarter and an eighth of the round lead from the front on to the needle, by way of the left.
  expect(bloom.sparks[0].left).toBeCloseTo(ROUND_SECONDS * (5 / 8));
});

test('a stroke over the grooves plays each of them once', () => {
  touchBloom(bloom, 1, PLACE.x - 0.4 * PLACE.width, PLACE.y);
  for (let r = 0.4; r > 0.15; r -= 0.002) moveBloom(bloom, 1, PLACE.x - r * PLACE.width, PLACE.y);
  listen();
  expect(heard.map(({ groove }) => groove)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
});

test('what a stroke brushes soon falls silent, and lifting the arm silences all of it', () => {
  const stroke = () => {
    touchBloom(bloom, 1, PLACE.x - 0.4 * PLACE.width, PLACE.y);
    for (let r = 0.4; r > 0.15; r -= 0.002) moveBloom(bloom, 1, PLACE.x - r * PLACE.width, PLACE.y);
    leaveBloom(bloom, 1);
    listen();
  };
  stroke();
  live(2.2 * ROUND_SECONDS);
  expect(bloom.sparks).toHaveLength(1);

  stroke();
  touchBloom(bloom, 1, PLACE.x + POST.x * PLACE.width, PLACE.y + POST.y * PLACE.width);
  leaveBloom(bloom, 1);
  const before = heard.length;
  live(8);
  expect(heard).toHaveLength(before);
  expect(bloom).toMatchObject({ sparks: [], petals: 0, piece: 1 });
  expect(told).not.toContain('closed');
});

test('it goes on where it was left, and a touch on a spark lets that begin anew', () => {
  touch(0.3, Math.PI / 2);
  live(20);
  const { piece, petals, touches, sparks } = bloom;
  bloom = newBloom(PLACE, false, JSON.parse(JSON.stringify({ piece, petals, touches, sparks })));
  expect(bloom.sparks).toEqual(sparks);
  touch(0.3, -Math.PI / 4 - (2 * Math.PI * sparks[0].left) / ROUND_SECONDS);
  expect(bloom.sparks).toMatchObject([{ rounds: 0 }]);
});

test('wild hands fill the record, but never beyond what can be heard', () => {
  for (let i = 0; i < 400; i++) {
    touchGroove(bloom, i % GROOVES);
    live(0.05);
  }
  expect(bloom.sparks.length).toBeLessThanOrEqual(24);
  live(90);
  expect(bloom.petals).toBe(0);
});

test('every return is another note of the five, softer than the one before', () => {
  for (let way = 0; way < 5; way++) {
    for (let groove = 0; groove < GROOVES; groove++) {
      const notes = Array.from({ length: ROUNDS + 1 }, (_, round) => returned({ groove, way, round, piece: way }, false));
      for (const { pitch } of notes) expect([0, 2, 4, 7, 9]).toContain(pitch % 12);
      notes.slice(1).forEach(({ pitch, loudness }, at) => {
        expect(pitch).not.toBe(notes[at].pitch);
        expect(loudness).toBeLessThan(notes[at].loudness);
      });
      expect(grooveAt(middleOf(groove))).toBe(groove);
    }
  }
});

test.each([
  [412, 915],
  [360, 640],
  [800, 600],
])('the gramophone has room between the bars at %i × %i', (width, height) => {
  const place = placeRecord({ top: 52 / height, bottom: 0 }, { width, height });
  expect(place.y - 0.95 * place.width).toBeGreaterThanOrEqual(52);
  expect(place.y + 0.48 * place.width).toBeLessThanOrEqual(height - 52);
  expect(2 * RECORD.r * place.width).toBeLessThan(width);
});
