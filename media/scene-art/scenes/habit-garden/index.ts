import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { placed } from '@/kit/canvas/brush';
import {
  CLOUD,
  FRONT,
  GARDEN,
  LAND,
  type Look,
  type Part,
  POTTED,
  pictureOf,
  ROOM,
  SHEET_HEIGHT,
  SOIL,
  type SoilPart,
  STEM,
  WATERING,
} from '@/mini-apps/mind/habit-garden/pictures';
import { PLANT_KINDS, plantTop } from '@/mini-apps/mind/habit-garden/plants';
import { GARDEN_SKIES, type TimeOfDay } from '@/mini-apps/mind/habit-garden/skies';
import type { Land } from '@/mini-apps/mind/habit-garden/sky';
import { paintCan, paintDrop, paintStar } from './can';
import { paintCloud, paintFront, paintLand } from './land';
import { paintPlant } from './plant';
import { paintPottedPlant } from './pot';
import { paintFoot, paintMound } from './soil';

function garden(tod: TimeOfDay) {
  const { W, GH, detail } = GARDEN;
  const land: Land = { W, GH, above: 0, sky: GARDEN_SKIES[tod], night: tod === 'night', day: tod === 'day' };
  const part = (canvas: SkCanvas, { left, top, width, height, y }: Part, x: number, paint: () => void) => {
    canvas.save();
    canvas.clipRect({ x, y, width, height }, ClipOp.Intersect, false);
    canvas.translate(x - left, y - top);
    canvas.saveLayer(); // its lights and shadows fall on itself only
    paint();
    canvas.restore();
    canvas.restore();
  };
  return {
    width: Math.round(W * detail),
    height: Math.round(SHEET_HEIGHT * detail),
    quality: 84,
    draw(canvas: SkCanvas) {
      canvas.scale(detail, detail);
      part(canvas, LAND, 0, () => paintLand(canvas, land));
      part(canvas, FRONT, 0, () => paintFront(canvas, land));
      for (let i = 0; i < 3; i++) part(canvas, CLOUD, i * CLOUD.width, () => paintCloud(canvas, land, 1, 7 * i));
    },
  };
}

function plant({ kind, stage, thirsty }: Look) {
  const { H, detail } = STEM;
  const top = plantTop(kind, stage, H) + ROOM.above * H;
  return {
    width: Math.ceil(2 * ROOM.side * H * detail),
    height: Math.ceil((top + ROOM.below * H) * detail),
    quality: 84,
    draw(canvas: SkCanvas) {
      canvas.scale(detail, detail);
      canvas.translate(ROOM.side * H, top);
      paintPlant(canvas, kind, stage, H, thirsty);
    },
  };
}

const potted = ({ kind, stage, thirsty }: Look) => ({
  width: POTTED.width * POTTED.detail,
  height: Math.round(POTTED.height * POTTED.detail),
  quality: 84,
  draw(canvas: SkCanvas) {
    canvas.scale(POTTED.detail, POTTED.detail);
    paintPottedPlant(canvas, kind, stage, POTTED.width, thirsty);
  },
});

function watering(canvas: SkCanvas) {
  const { can, drop, star, detail } = WATERING;
  canvas.scale(detail, detail);
  const at = ({ x, y, left, top, size }: typeof can, paint: (canvas: SkCanvas) => void) =>
    placed(canvas, [x - left * size, y - top * size], 0, () => {
      canvas.scale(size, size);
      paint(canvas);
    });
  at(can, paintCan);
  at(drop, paintDrop);
  at(star, paintStar);
}

function soil(canvas: SkCanvas) {
  const { H, detail } = STEM;
  canvas.scale(detail, detail);
  for (const wet of [false, true]) {
    const y = wet ? SOIL.height / 2 : 0;
    const at = ({ x, left, top }: SoilPart, paint: () => void) => placed(canvas, [x - left, y - top], 0, paint);
    at(SOIL.mound, () => paintMound(canvas, H, wet));
    for (const foot of SOIL.feet) at(foot, () => paintFoot(canvas, foot.reach * H, H, wet));
  }
}

const looks: Look[] = [
  { kind: 'rose', stage: 0, thirsty: false },
  ...PLANT_KINDS.flatMap((kind) => [1, 2, 3, 4, 5].flatMap((stage) => [false, true].map((thirsty): Look => ({ kind, stage, thirsty })))),
];

export const pictures = {
  ...Object.fromEntries((Object.keys(GARDEN_SKIES) as TimeOfDay[]).map((tod) => [`garden-${tod}`, garden(tod)])),
  'garden-watering': { width: WATERING.width * WATERING.detail, height: WATERING.height * WATERING.detail, quality: 90, draw: watering },
  'garden-soil': { width: Math.ceil(SOIL.width * STEM.detail), height: Math.ceil(SOIL.height * STEM.detail), quality: 90, draw: soil },
  ...Object.fromEntries(
    looks.flatMap((look) => [
      [`plant-${pictureOf(look)}`, plant(look)],
      [`potted-${pictureOf(look)}`, potted(look)],
    ]),
  ),
};
