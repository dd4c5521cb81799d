import type { SkCanvas } from '@shopify/react-native-skia';
import { BIRD, cutBirds, POSES, TINTS } from '@/engine/shared/birds/sheet';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { all, ball, egg, type Far, joined, limb, type Matter, type Part, render, turned, twice } from '../solids/stone';

const HEAD = { y: 0.62, z: 0.03, r: 0.29 };
const face = (side: number, up: number, out = 0): [number, number, number] => {
  const r = HEAD.r + out;
  return [r * Math.sin(side) * Math.cos(up), HEAD.y + r * Math.sin(up), HEAD.z + r * Math.cos(side) * Math.cos(up)];
};
const arc = (side: number, up: number, wide: number, sag: number, thick: number): Far => {
  const at = Array.from({ length: 5 }, (_, n) => face(side + wide * (n / 2 - 1), up - sag * (1 - (n / 2 - 1) ** 2), 0.002));
  return all(...at.slice(1).map((to, n) => limb(...at[n], thick, ...to, thick)));
};

/** A small round bird that looks at you. */
function bird(tint: Colour, pose: number): Part[] {
  const sings = pose === 2;
  const cheek = { colour: mix(tint, [240, 90, 80], 0.6), at: [face(0.72, 0.02), face(-0.72, 0.02)], size: 0.085 };
  const skin: Matter = { colour: tint, gloss: 0.3, blush: cheek };
  const pale: Matter = { colour: mix(tint, WHITE, 0.72), gloss: 0.2 };
  const deep: Matter = { colour: mix(tint, BLACK, 0.2), gloss: 0.3 };
  const beak: Matter = { colour: [246, 168, 52], gloss: 0.5 };
  const ink: Matter = { colour: [38, 28, 34], gloss: 1 };
  const body = joined(0.12, egg(0, 0.33, 0, 0.33, 0.31, 0.3), ball(0, HEAD.y, HEAD.z, HEAD.r));
  const tuft = [-0.35, 0, 0.35].map((s) =>
    limb(0.05 * s, HEAD.y + HEAD.r - 0.03, 0, 0.045, 0.22 * s, HEAD.y + HEAD.r + 0.09 - 0.05 * Math.abs(s), -0.03, 0.016),
  );
  const spread = pose === 3 ? 1.15 : 0.16;
  const wing = twice((x, y, z) => turned(egg(0, -0.13, 0, 0.07, 0.2, 0.15), 0, spread * 1.4)(x - 0.29 - 0.05 * spread, y - 0.42, z - 0.02));
  const eye =
    pose === 1
      ? twice(arc(0.42, 0.24, 0.14, 0.12, 0.014))
      : sings
        ? twice(arc(0.42, 0.2, 0.14, -0.13, 0.014))
        : twice(ball(...face(0.42, 0.2, -0.008), 0.045));
  const upper = limb(...face(0, 0.05, -0.02), 0.06, ...face(0, sings ? 0.3 : 0.02, 0.115), 0.012);
  const lower = limb(...face(0, sings ? -0.2 : -0.04, -0.02), 0.045, ...face(0, sings ? -0.38 : -0.05, 0.08), 0.012);
  const throat: Part[] = sings ? [{ of: { colour: [150, 44, 52], gloss: 0.2 }, far: ball(...face(0, -0.04, -0.01), 0.06) }] : [];
  return [
    { of: skin, far: all(body, ...tuft) },
    { of: pale, far: egg(0, 0.27, 0.11, 0.22, 0.23, 0.21) },
    { of: deep, far: wing },
    { of: beak, far: all(upper, lower, twice(limb(0.1, 0.03, 0.12, 0.035, 0.11, 0.012, 0.26, 0.026))) },
    { of: ink, far: eye },
    ...throat,
  ];
}

function drawBirds(canvas: SkCanvas) {
  const cuts = cutBirds();
  TINTS.forEach((tint, kind) => {
    for (let pose = 0; pose < POSES; pose++) {
      const { x, y } = cuts[kind][pose];
      canvas.drawImage(render(bird(tint, pose), { ...BIRD, steep: 0.5, ground: [170, 150, 130] }), x, y);
    }
  });
}

export const pictures = { 'kenken-birds': { width: POSES * BIRD.width, height: TINTS.length * BIRD.height, quality: 80, draw: drawBirds } };
