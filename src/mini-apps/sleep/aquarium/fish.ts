import { type SkCanvas, type SkHostRect, Skia, type SkPaint, type SkShader } from '@shopify/react-native-skia';
import { FISH_SHEET } from './pictures';
import { BENT_FISH, FOLDED, LOOP_SECONDS, STRAIGHT_FISH } from './shaders';
import { SPECIES } from './species';

/** What a species' shader needs to know, and where a fish can be seen around its middle, in body lengths: one that looks right, and one that looks left. */
export type FishArt = { sheet: number[]; cell: number[]; fin: number[]; frames: SkHostRect[]; loose: number; glow: number };

const LOOSE: Partial<Record<string, number>> = { betta: 1, gold: 0.9, guppy: 0.8 };

/** `detail` is how large the sheet of fish is beside the one that was painted. */
export function newShoal(detail: number): FishArt[] {
  return SPECIES.map(({ id, h, fin }, species) => {
    const { x, y, width, height, left, top, unit } = FISH_SHEET.cells[species];
    return {
      sheet: [x, y, width, height].map((pixels) => pixels * detail),
      cell: [left, top, unit * detail, h / 2],
      fin: [...fin.map((channel) => channel / 255), 0.55],
      frames: [-0.95, -0.6].map((edge) => Skia.XYWHRect(edge, top - 0.15, 1.55, 0.3 - 2 * top)),
      loose: LOOSE[id] ?? 0.15,
      glow: id === 'neon' ? 1 : 0,
    };
  });
}

export type FishPose = {
  x: number;
  y: number;
  /** In points. */
  length: number;
  /** 1 looks right, -1 left. */
  face: number;
  /** Which way it is turning, from -1 to 1. */
  turning: number;
  /** The beat of its tail, in radians. */
  beat: number;
  seconds: number;
};

/** The water's light as red, green and blue, and how strong it is on a fish's back. */
export type FishTone = [number, number, number, number];

const HARDEST_BEND = 1.5;

/** Draws a fish around the canvas's origin. `images` are the sheet of fish and the net of light that runs over its back. */
export function drawFish(canvas: SkCanvas, art: FishArt, pose: FishPose, images: SkShader[], tone: FishTone, paint: SkPaint) {
  'worklet';
  const heading = ((1 - pose.face) * Math.PI) / 2;
  const bend = HARDEST_BEND * Math.sin(heading) * pose.turning;
  // The darker the water, the more a neon tetra glows.
  const glow = art.glow * (1.6 - tone[0]) * (0.7 + 0.3 * Math.sin(2.2 * pose.seconds));
  const uniforms = [
    ...art.sheet,
    ...art.cell,
    heading,
    Math.abs(bend) < 0.12 ? 0.12 : bend,
    pose.beat % (2 * Math.PI),
    art.loose,
    pose.x,
    pose.y,
    pose.length,
    pose.seconds % LOOP_SECONDS,
    ...art.fin,
    ...tone,
    glow,
  ];
  const shader = (Math.abs(bend) > FOLDED ? BENT_FISH : STRAIGHT_FISH).makeShaderWithChildren(uniforms, images);
  paint.setShader(shader);
  canvas.save();
  canvas.scale(pose.length, pose.length);
  canvas.drawRect(art.frames[pose.face < 0 ? 1 : 0], paint);
  canvas.restore();
  shader.dispose();
}
