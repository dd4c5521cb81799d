/*
 * Plays the record without drawing it: a test touches a bloom, lets simulated time pass and checks
 * what came out. live steps the simulation frame by frame, and after each step listen moves the
 * events into `heard` for notes and `told` for the rest. beforeEach resets these shared variables;
 * a test that puts in another bloom midway keeps the clock, and also what was heard unless it
 * clears that itself.
 */
import { FLAT, NEEDLE, type Place, POST, placeRecord } from './layout';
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
let told: Exclude<BloomEvent, { what: 'note' }>[] = [];

beforeEach(() => {
  bloom = newBloom(NEW_PIECE, PLACE, false);
  seconds = 0;
  heard = [];
  told = [];
});

function listen() {
  for (const event of bloom.events) {
    // `after` is added to the time before the frame, so a note can fall between two frames and
    // still have its own time.
    if (event.what === 'note') heard.push({ ...event, at: seconds + event.after });
    else told.push(event);
  }
  // Emptied, or the next frame would count the same events again.
  bloom.events = [];
}

function live(wanted: number, frame = 1 / 60) {
  for (const end = seconds + wanted; seconds < end; seconds += frame) {
    stepBloom(bloom, frame);
    listen();
  }
}

/**
 * `r` is in widths and `turn` in radians from the right. As y grows downwards, Math.PI / 2 points
 * to the front; FLAT squashes the circle as one sees it.
 */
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
  // The wait from the touch to the first return is left out, as it depends on where the finger
  // was. Each later gap must match a round to within 0.05 seconds.
  for (let round = 1; round < ROUNDS; round++) expect(returns[round] - returns[round - 1]).toBeCloseTo(ROUND_SECONDS, 1);
  expect(told.filter(({ what }) => what === 'closed')).toHaveLength(1);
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

// Places as one sees them in a picture of each window.
test.each([
  { width: 360, height: 640, rim: [45, 425], label: [131, 425], front: [180, 515], post: [311, 343], flower: [160, 120] },
  { width: 800, height: 600, rim: [275, 395], label: [356, 395], front: [400, 480], post: [522, 318], flower: [381, 100] },
])('at $width × $height the spark lies under the finger that made it, and the arm and the horn are where one sees them', (at) => {
  const place = placeRecord({ width: at.width, top: 52, bottom: at.height });
  // Gives the groove that a tap played or, if it left no spark, the kind of the first event it
  // told.
  const tap = ([x, y]: number[]) => {
    bloom = newBloom(NEW_PIECE, place, false);
    heard = [];
    told = [];
    touchBloom(bloom, 1, x, y);
    leaveBloom(bloom, 1);
    listen();
    const [spark] = bloom.sparks;
    if (!spark) return told[0].what;
    // Turns the time left back into an angle: half a round to go means half a circle before the
    // needle.
    const angle = NEEDLE - (2 * Math.PI * spark.left) / ROUND_SECONDS;
    const [dx, dy] = [spark.r * Math.cos(angle), spark.r * Math.sin(angle) * FLAT];
    expect(Math.hypot(place.x + dx * place.width - x, place.y + dy * place.width - y)).toBeLessThan(8);
    return heard[0].groove;
  };
  expect([at.rim, at.label, at.front, at.post, at.flower].map(tap)).toEqual([0, 7, 0, 'wood', 'flower']);
  expect(place.y - 0.95 * place.width).toBeGreaterThanOrEqual(52);
  expect(place.y + 0.48 * place.width).toBeLessThanOrEqual(at.height - 52);
});

test('a finger that rests on the record slows it by half, and what comes round meanwhile stays an octave deeper', () => {
  touch(0.3, Math.PI / 2); // comes round after five seconds
  touch(0.2, -Math.PI / 8); // after seven and a half
  live(3);
  touchBloom(bloom, 1, PLACE.x + 100, PLACE.y);
  const [held] = bloom.sparks.slice(-1);
  live(5);
  // 8 across and 6 down make a shift of 10, which must still count as resting.
  moveBloom(bloom, 1, PLACE.x + 108, PLACE.y + 6); // a thumb is never quite still
  live(0.5);
  expect(bloom.speed).toBe(0.5);
  leaveBloom(bloom, 1);
  live(16);
  const speeds = told.flatMap((event) => (event.what === 'turns' ? [event.speed] : []));
  expect(speeds).toEqual([0.5, 1]);
  // The first spark has about 2 seconds to go when the hand comes down, 4 at half speed, so it
  // passes within the 5.5 of the hold. The second has 4.5, which would take 9, so it passes after
  // the hand has left.
  expect(bloom.sparks.map(({ low }) => Boolean(low))).toEqual([true, false, false]);
  expect(bloom.sparks).toContain(held);
  const low = heard.filter((note) => note.low);
  // The pass under the hand is round 1; only the returns after it are marked low.
  expect(low.every(({ round }) => round > 1)).toBe(true);
  expect(returned(low[0], false).pitch).toBe(returned({ ...low[0], low: false }, false).pitch - 12);
});

test('a bee finds the open horn, spends the night in it, and is woken by the first note of the next piece', () => {
  const opened = () => {
    for (let i = 0; i < 8; i++) touchGroove(bloom, i);
    live(5);
    return bloom.bee.does;
  };
  expect(opened()).toBe('drinks');
  live(70);
  expect(bloom).toMatchObject({ petals: 0, guest: true, bee: { does: 'sleeps' } });
  // The next piece starts with the guest asleep. A minute of silence must not wake it, since a
  // sleeping bee only counts time while something sounds.
  bloom = newBloom({ ...NEW_PIECE, piece: 1, guest: true }, PLACE, false);
  live(60);
  expect(resting(bloom)).toBe(true);
  touchGroove(bloom, 2);
  // Waking takes 0.9 seconds and flying off 3 more, so at 1.5 the bee is on its way.
  live(1.5);
  expect(bloom).toMatchObject({ guest: false, bee: { does: 'leaves' } });
});

test('a stroke over the grooves plays each of them once', () => {
  touchBloom(bloom, 1, PLACE.x - 0.4 * PLACE.width, PLACE.y);
  // Steps this fine land many times in each groove, and it must still sound only once.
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
  // Lifting the arm moves on to the next piece as well, but without the message that the horn has
  // closed.
  expect(bloom).toMatchObject({ sparks: [], petals: 0, piece: 1 });
  expect(told).not.toContainEqual({ what: 'closed' });
});

test('it goes on where it was left, and a touch on a spark lets that begin anew', () => {
  touch(0.3, Math.PI / 2);
  live(20);
  const { sparks } = bloom;
  const save = told.findLast((event) => event.what === 'keep');
  // Goes through JSON, so what is kept must survive being stored as text.
  bloom = newBloom(JSON.parse(JSON.stringify(save?.kept)), PLACE, false);
  expect(bloom.sparks.map(({ r, rounds }) => [r, rounds])).toEqual(sparks.map(({ r, rounds }) => [r, rounds]));
  touch(0.3, NEEDLE - (2 * Math.PI * bloom.sparks[0].left) / ROUND_SECONDS);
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
      // slice(1) shifts the index by one, so notes[at] is the note before this one.
      notes.slice(1).forEach(({ pitch, loudness }, at) => {
        expect(pitch).not.toBe(notes[at].pitch);
        expect(loudness).toBeLessThan(notes[at].loudness);
      });
      expect(grooveAt(middleOf(groove))).toBe(groove);
    }
  }
});
