import { FAMILIES, LEAF_SPAN, NODES, nodeKey, pathOf, shade, tint } from './feelings';

const ends = ({ start, end }: { start: number; end: number }) =>
  [start / LEAF_SPAN, end / LEAF_SPAN].map((leaf) => Math.round(leaf * 1e6) / 1e6);

test('each ring of the wheel is whole, and each word stands on it once', () => {
  expect([0, 1, 2].map((ring) => NODES.filter((node) => node.ring === ring).length)).toEqual([7, 39, 78]);
  expect(new Set(NODES.map(({ name }) => name)).size).toBe(124);
  expect(new Set(NODES.map(nodeKey)).size).toBe(124);
  for (const ring of [0, 1, 2]) {
    const slices = NODES.filter((node) => node.ring === ring);
    expect(slices.map(({ start }) => start)).toEqual([0, ...slices.slice(0, -1).map(({ end }) => end)]);
    expect(slices.at(-1)?.end).toBeCloseTo(2 * Math.PI, 12);
  }
  const [happy, , , , , , sad] = NODES.filter(({ ring }) => ring === 0);
  expect([ends(happy), ends(sad)]).toEqual([
    [0, 14],
    [66, 78],
  ]);
  expect(NODES.find(({ name }) => name === 'Inquisitive')).toMatchObject({ ring: 2, family: 0, sec: 2, leaf: 1 });
});

test('a word knows the feelings that it belongs to', () => {
  expect(pathOf({ family: 0, sec: 2, leaf: 1 })).toEqual(['Happy', 'Curious', 'Inquisitive']);
  expect(pathOf({ family: 4, sec: 0, leaf: -1 })).toEqual(['Angry', 'Let down']);
  expect(pathOf({ family: 6, sec: -1, leaf: -1 })).toEqual(['Sad']);
});

test('colours move to white and to black', () => {
  expect([tint('#E9B652', 0.3), tint('#E9B652', 0), tint('#E9B652', 1)]).toEqual(['#f0cc86', '#e9b652', '#ffffff']);
  expect(shade('#E9B652', 0.35)).toBe('#977635');
});

test('every description fits the room that the wheel’s panel has for it', () => {
  const lengths = { 1: [20, 57], 2: [21, 70] };
  const misfits = NODES.flatMap(({ ring, name, desc }) => {
    if (ring === 0) return [];
    const [least, most] = lengths[ring];
    return desc.length < least || desc.length > most || !desc.endsWith('.') ? [`${name} (${desc.length}): ${desc}`] : [];
  });
  const cores = FAMILIES.flatMap(({ name, desc, helps }) => [
    ...(desc.length < 95 || desc.length > 116 ? [`${name} (${desc.length}): ${desc}`] : []),
    ...(helps.length < 75 || helps.length > 95 ? [`${name} (${helps.length}): ${helps}`] : []),
  ]);
  expect([...misfits, ...cores]).toEqual([]);
});
