// Lets stars settle in the jar, for every eighth count of them, and packs where they came to lie:  node heaps.mjs
// Of each heap several are tried, and the one is kept that stays quietest when its uppermost stars are left out.
import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { open } from '../../studio.mjs';

const { CAP, JAR, makeSim, STAR_R, STEP, step } = open('src/mini-apps/mind/gratitude-jar/sim.ts');
const { rng } = open('src/kit/numbers/random.ts');
const EVERY = 8;
const TRIES = 60;
const rand = rng(8);

/** Loose rows, which sink slowly: stars that fall shoot across the jar. */
function heapOf(count) {
  const sim = makeSim();
  sim.n = count;
  for (let i = 0; i < count; i++) {
    const row = Math.floor(i / 7);
    sim.px[i] = sim.x[i] = STAR_R + 13.35 * ((i % 7) + (row % 2) / 2) + 0.6 * (rand() - 0.5);
    sim.py[i] = sim.y[i] = JAR.floor - STAR_R - 10.7 * row + 0.8 * (rand() - 0.5);
  }
  for (let steps = 0; steps < 120; steps++) {
    step(sim, STEP);
    for (let i = 0; i < count; i++) {
      sim.px[i] = sim.x[i] - 0.7 * (sim.x[i] - sim.px[i]);
      sim.py[i] = sim.y[i] - 0.7 * (sim.y[i] - sim.py[i]);
    }
  }
  while (step(sim, STEP));
  const stars = Array.from({ length: count }, (_, i) => [sim.x[i], sim.y[i]]);
  return stars.sort(([, one], [, other]) => other - one).map(([x, y]) => [Math.round(10 * x), Math.round(10 * (JAR.floor - y))]);
}

/** How far the first `count` stars of a heap still move. */
function unrest(heap, count) {
  const sim = makeSim();
  sim.n = count;
  for (let i = 0; i < count; i++) {
    sim.px[i] = sim.x[i] = heap[i][0] / 10;
    sim.py[i] = sim.y[i] = JAR.floor - heap[i][1] / 10;
  }
  while (step(sim, STEP));
  return Math.max(...heap.slice(0, count).map(([x, up], i) => Math.hypot(sim.x[i] - x / 10, JAR.floor - sim.y[i] - up / 10)));
}

const heaps = [];
for (let count = EVERY; count <= CAP; count += EVERY) {
  const tries = Array.from({ length: TRIES }, () => {
    const heap = heapOf(count);
    return { heap, moves: Math.max(...Array.from({ length: EVERY }, (_, less) => unrest(heap, count - less))) };
  });
  const best = tries.reduce((least, one) => (one.moves < least.moves ? one : least));
  heaps.push(best.heap.flatMap((star) => star.map((place) => place.toString(36).padStart(2, '0'))).join(''));
  console.log(`${count} stars move by ${best.moves.toFixed(1)} at most`);
}

const text = `/**
 * Where ${EVERY}, ${2 * EVERY}, … ${CAP} stars lie at rest, the lowest first, as packed by \`media/scene-art/scenes/gratitude-jar/heaps.mjs\`. Four digits each, of base 36:
 * from the left wall and above the floor, in tenths.
 */
export const HEAPS = [
${heaps.map((heap) => `  '${heap}',`).join('\n')}
];
`;
writeFileSync(fileURLToPath(new URL('../../../../src/mini-apps/mind/gratitude-jar/heaps.ts', import.meta.url)), text);
