import { live, settle } from '../../shared/stage/live.testing';
import { helpRug, leaveRug, leftIn, moveRug, resting, stepRug, touchRug } from './sim';
import { FIRST, type Kept, newWorld, placeRug, type RugEvent, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: true },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => newWorld({ ...FIRST, ...kept }, placeRug(room));

/** One finger along places in the rug's points, from its middle. */
function stroke(world: World, way: number[][], speed = 600, rate = 60) {
  const { x, y, scale } = world.place;
  let [u, v] = way[0];
  touchRug(world, 1, x + u * scale, y + v * scale);
  const events = live(world, stepRug, 0.1, { rate });
  for (const [toU, toV] of way.slice(1)) {
    const seconds = Math.hypot(toU - u, toV - v) / speed;
    const [fromU, fromV] = [u, v];
    const each = (time: number) => {
      const share = Math.min(1, (time + 1 / rate) / seconds);
      moveRug(world, 1, x + (fromU + (toU - fromU) * share) * scale, y + (fromV + (toV - fromV) * share) * scale);
    };
    events.push(...live(world, stepRug, seconds, { rate, each }));
    [u, v] = [toU, toV];
  }
  leaveRug(world, 1);
  events.push(...live(world, stepRug, 1.4, { rate }));
  return events;
}

const foam = (middle: number) => [[middle, -150], ...Array.from({ length: 15 }, (_, n) => [middle + (n % 2 ? 28 : -28), 30 * n - 215])];
const pull = ({ scraper }: World, middle: number) => [
  [scraper.x, scraper.y - 6],
  [middle, scraper.y - 6],
  [middle, 250],
];
const keptBy = (events: RugEvent[]) =>
  Object.assign({}, ...events.flatMap((event) => (event.what === 'kept' ? [event.kept] : []))) as Partial<Kept>;

test.each([30, 60, 120])('at %i steps a second three rounds of foam and scraper clear a third, and the water with them', (rate) => {
  const world = open();
  const mud: number[] = [];
  for (let round = 0; round < 3; round++) {
    expect(world.clear[0]).toBe(false);
    stroke(world, foam(-112), 600, rate);
    const events = stroke(world, pull(world, -112), 600, rate);
    mud.push(Math.max(...events.flatMap((event) => (event.what === 'pull' ? [event.dirt] : []))));
  }
  expect(world.clear).toEqual([true, false, false]);
  expect(mud[0]).toBeGreaterThan(1.5 * mud[1]);
  expect(mud[1]).toBeGreaterThan(1.5 * mud[2]);
});

test('after three rounds nobody has to look for corners that got no foam', () => {
  const world = open();
  for (let round = 0; round < 3; round++) {
    stroke(
      world,
      foam(-112).filter(([, v]) => Math.abs(v) < 190),
    );
    stroke(world, pull(world, -112));
  }
  expect(world.clear).toEqual([true, false, false]);
});

test('who stops after the first foam is reminded each time, and who has not begun is not', () => {
  const world = open();
  const reminded = () => live(world, stepRug, 5).filter(({ what }) => what === 'left').length;
  expect(reminded()).toBe(0);
  for (let round = 0; round < 2; round++) {
    stroke(world, foam(0));
    expect(reminded()).toBe(1);
  }
});

test('without foam the scraper takes next to nothing', () => {
  const world = open();
  const before = leftIn(world, 1);
  stroke(world, pull(world, 0));
  expect(leftIn(world, 1)).toBeGreaterThan(0.9 * before);
});

test.each(ROOMS)('in a window of $width × $height a rug is washed, combed and hung, gives back what it hid, and is found so', (room) => {
  const world = open({}, room);
  const events = stroke(world, foam(-112));
  expect(leftIn(open(keptBy(events), room), 0)).toBeCloseTo(leftIn(world, 0), 1);
  for (const middle of [-112, 0, 112]) events.push(...stroke(world, foam(middle)), ...stroke(world, pull(world, middle)));
  for (let third = 0; third < 3; third++) helpRug(world, third);
  events.push(...live(world, stepRug, 4));
  expect(open(keptBy(events), room).phase).toBe('combing');
  for (const y of [-252, 252, -252, 252]) {
    events.push(
      ...stroke(world, [
        [-180, y],
        [180, y],
      ]),
    );
  }
  events.push(...settle(world, stepRug, resting, 60));
  const whats = events.map(({ what }) => what);
  expect(whats).toEqual(expect.arrayContaining(['caught', 'found', 'combing', 'hanging', 'birds', 'stands']));
  expect(open(keptBy(events), room).phase).toBe('hanging');
  expect(open({ coat: 'x;y', phase: 'hanging' }, room).phase).toBe('washing');
});
