import { live, settle } from '../../shared/stage/live.testing';
import { COLUMNS, LANES, laneX } from './looks';
import {
  type BoxEvent,
  FIRST,
  hangStrip,
  heightOf,
  type Kept,
  leaveBox,
  type MusicBox,
  moveBox,
  newMusicBox,
  placeBox,
  resting,
  SKY,
  signX,
  stepMusicBox,
  touchBox,
  turnStrip,
  typeHole,
  windAlone,
} from './sim';
import { stripOf, taskOf } from './strips';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };
const boxIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) => newMusicBox({ ...FIRST, ...kept }, placeBox(room), still);

const at = ({ place }: MusicBox, x: number, y: number) => [place.x + x * place.scale, place.y + y * place.scale] as const;
function tap(box: MusicBox, lane: number, column: number) {
  touchBox(box, 1, ...at(box, laneX(lane), heightOf(box, column)));
  leaveBox(box, 1);
}
const lanesOf = (events: BoxEvent[]) => events.flatMap((event) => (event.what === 'note' ? [event.lane] : []));
const wind = (box: MusicBox, rate = 60) => {
  windAlone(box);
  return settle(box, stepMusicBox, resting, 90, rate);
};

test.each([30, 60, 120])('at %i steps a second a hand winds the tune through, and its discs are stars', (rate) => {
  const box = boxIn(SMALL);
  const turn = (s: number) => at(box, 100 + 50 * Math.cos(4 * s), 138 + 40 * Math.sin(4 * s));
  touchBox(box, 1, ...turn(0));
  const events = live(box, stepMusicBox, 12, { rate, each: (s) => moveBox(box, 1, ...turn(s)) });
  events.push(...settle(box, stepMusicBox, resting, 60, rate));
  expect(lanesOf(events)).toEqual([...FIRST.holes].sort((a, b) => a - b).map((hole) => hole % LANES));
  expect(events.filter(({ what }) => what === 'through' || what === 'stands').map(({ what }) => what)).toEqual(['through', 'stands']);
  expect(box.dots.every(({ star }) => star === 1)).toBe(true);
});

test.each([SMALL, WIDE])('in a window of $width × $height each cell is punched, closed again, and found after a reload', (room) => {
  const box = boxIn(room, { holes: [] });
  const columns = [1, 4, 7];
  for (const column of columns) for (let lane = 0; lane < LANES; lane++) tap(box, lane, column);
  expect(box.dots.map(({ hole }) => hole)).toEqual(
    columns.flatMap((column) => Array.from({ length: LANES }, (_, lane) => lane + LANES * column)),
  );
  settle(box, stepMusicBox, resting);
  for (let lane = 0; lane < 14; lane++) tap(box, lane, 4);
  const kept = box.events.findLast((event) => event.what === 'patch');
  settle(box, stepMusicBox, resting);
  expect(box.dots).toHaveLength(31);
  const found = boxIn(WIDE, kept?.what === 'patch' ? kept.kept : {});
  expect(found.holes).toEqual(box.holes);
});

test('four rounds: a tune, the same upside down, an old one to mend, and that one backwards', () => {
  const box = boxIn(SMALL, { holes: [] });
  for (const lane of [0, 2, -1, 14]) typeHole(box, lane);
  expect(lanesOf(wind(box))).toEqual([0, 2, 14]);
  turnStrip(box, 'over');
  expect(lanesOf(wind(box))).toEqual([14, 12, 0]);

  const tune = stripOf(2);
  hangStrip(box, tune, 2);
  live(box, stepMusicBox, 3);
  for (const mark of tune.marks) {
    while (heightOf(box, Math.floor(mark / LANES)) < -300) box.at++;
    tap(box, mark % LANES, Math.floor(mark / LANES));
  }
  expect(box.events.filter(({ what }) => what === 'whole')).toHaveLength(1);
  box.at = -1.6;
  const forth = lanesOf(wind(box));
  expect(forth).toHaveLength(tune.holes.length + tune.marks.length);
  turnStrip(box, 'about');
  expect(lanesOf(wind(box))).toEqual([...forth].reverse());
  expect([taskOf(box.round), box.sky.length]).toEqual(['about', 1]);
});

test('upside down, the first tooth that is played winds the box, and what follows stays in the strip as its second voice', () => {
  const box = boxIn(SMALL);
  const play = (lane: number) => {
    touchBox(box, 1, ...at(box, laneX(lane), 20));
    leaveBox(box, 1);
  };
  play(3);
  expect([box.speed, box.winds, box.dots.length]).toEqual([0, false, FIRST.holes.length]); // a tooth at rest only sounds
  turnStrip(box, 'over');
  settle(box, stepMusicBox, resting); // also for those who take their time
  play(0);
  for (const lane of [2, 4, 13]) {
    live(box, stepMusicBox, 1.3);
    play(lane);
  }
  const kept = box.events.findLast((event) => event.what === 'pluck')?.kept;
  expect(kept?.voice?.map((hole) => hole % LANES)).toEqual([2, 4, 13]);
  settle(box, stepMusicBox, resting, 90);
  expect([box.over, box.dots.length]).toEqual([true, FIRST.holes.length + 3]);
  expect(boxIn(WIDE, { ...kept, round: 1 }).voice).toEqual(box.voice);
});

test('from its end, every third note is left to the hand: played in time it is its own, and the box hums the others', () => {
  const box = boxIn(SMALL, { round: 2, over: true });
  turnStrip(box, 'about');
  live(box, stepMusicBox, 3);
  const rings = [...box.marks];
  expect(rings).toHaveLength(2);
  expect(boxIn(WIDE, { round: 3, holes: FIRST.holes, marks: rings }).holes[rings[0]]).toBe(0);
  const [lane, column] = [rings[0] % LANES, Math.floor(rings[0] / LANES)];
  windAlone(box);
  live(box, stepMusicBox, 20, {
    each: () => {
      if (box.voice.length > 0 || box.at < column - 0.5) return;
      touchBox(box, 1, ...at(box, laneX(lane), 20));
      leaveBox(box, 1);
    },
  });
  expect([box.over, box.voice, box.marks, box.dots.length]).toEqual([true, [rings[0]], [], FIRST.holes.length]);
});

test('all earlier strips are a belt in the sky that is drawn along, and a tapped one hangs there again', () => {
  const sky = Array.from({ length: 30 }, (_, n) => ({ comb: 'five' as const, holes: [n, 100 + n] }));
  const box = boxIn(SMALL, { over: true, sky: sky.slice(0, SKY.most) });
  const high = 40 - box.place.rod;
  touchBox(box, 1, ...at(box, -150, high));
  for (let n = 0; n < 40; n++) moveBox(box, 1, ...at(box, -150 + 60 * n, high));
  leaveBox(box, 1);
  expect(box.way).toBe('');
  touchBox(box, 1, ...at(box, signX(box, 0), high));
  leaveBox(box, 1);
  expect(box.dots.map(({ hole }) => hole)).toEqual(sky[0].holes);
  expect(box.sky).toHaveLength(SKY.most);
});

test('one hand winds while the other punches and plays', () => {
  const box = boxIn(SMALL);
  const turn = (s: number) => at(box, 100 + 50 * Math.cos(4 * s), 138 + 40 * Math.sin(4 * s));
  touchBox(box, 0, ...turn(0));
  live(box, stepMusicBox, 3, { each: (s) => moveBox(box, 0, ...turn(s)) });
  touchBox(box, 1, ...at(box, laneX(4), 20));
  moveBox(box, 1, ...at(box, laneX(5), 20));
  leaveBox(box, 1);
  tap(box, 9, Math.ceil(box.at) + 5);
  expect([box.held, box.voice.length, box.dots.length]).toEqual([true, 2, FIRST.holes.length + 3]);
});

test('wild hands, a full strip and broken saves leave a box that comes to rest', () => {
  const box = boxIn(SMALL, { at: 999, holes: [3, 3] }, true);
  settle(box, stepMusicBox, resting, 90);
  hangStrip(box, { comb: 'five', holes: [], marks: [] }, 4);
  live(box, stepMusicBox, 1);
  for (let column = 0; column < COLUMNS; column++) for (let lane = 0; lane < LANES; lane++) tap(box, lane, column);
  expect(box.dots.length).toBeLessThanOrEqual(200);
  touchBox(box, 2, ...at(box, 130, 150));
  live(box, stepMusicBox, 3, { each: (s) => moveBox(box, 2, ...at(box, 100 + 60 * Math.sin(40 * s), 138 + 60 * Math.cos(33 * s))) });
  leaveBox(box, 2);
  settle(box, stepMusicBox, resting, 90);
});
