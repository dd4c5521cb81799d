import { ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawFish, newShoal } from '@/mini-apps/sleep/aquarium/fish';
import {
  type Cell,
  FISH_SHEET,
  GROUND,
  LEAF_DETAIL,
  LEAF_SHEET,
  LEAVES,
  type LeafName,
  LIGHT_TILE,
  PREVIEW,
} from '@/mini-apps/sleep/aquarium/pictures';
import { SPECIES } from '@/mini-apps/sleep/aquarium/species';
import { paintFish } from './fish';
import { paintGround } from './ground';
import { LEAF_PAINTERS } from './leaves';
import { paintLight } from './light';

/** Paints into one cell of a sheet, and nothing beyond it. */
function within(canvas: SkCanvas, { x, y, width, height }: Cell, paint: () => void) {
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, false);
  canvas.translate(x, y);
  paint();
  canvas.restore();
}

function paintShoal(canvas: SkCanvas) {
  FISH_SHEET.cells.forEach((cell, species) => {
    within(canvas, cell, () => {
      canvas.scale(cell.unit, cell.unit);
      canvas.translate(-cell.left, -cell.top);
      paintFish(canvas, SPECIES[species]);
    });
  });
}

function paintLeaves(canvas: SkCanvas) {
  for (const name of Object.keys(LEAVES) as LeafName[]) {
    LEAF_SHEET.cells[name].forEach((cell, kind) => {
      within(canvas, cell, () => {
        canvas.scale(LEAF_DETAIL, LEAF_DETAIL);
        canvas.translate(LEAVES[name].half, LEAVES[name].high);
        LEAF_PAINTERS[name](canvas, kind);
      });
    });
  }
}

/** A fish that swims on the spot, for the list of fish. */
function preview(species: number) {
  const { width, height, detail } = PREVIEW;
  const { len } = SPECIES[species];
  const draw = (canvas: SkCanvas) => {
    const shoal = paintImage(FISH_SHEET.width, FISH_SHEET.height, paintShoal);
    const still = paintImage(LIGHT_TILE, LIGHT_TILE, () => {});
    const images = [shoal, still].map((image) =>
      image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None),
    );
    const art = newShoal(1)[species];
    const room = (height - 4) / art.frames[0].height;
    const length = Math.min(len > 30 ? 50 : 46, 1.4 * room);
    canvas.scale(detail, detail);
    canvas.translate(width / 2 + 0.12 * length, height / 2);
    drawFish(canvas, art, { x: 0, y: 0, length, face: 1, turning: 0, beat: 0.36, seconds: 0.6 }, images, [1, 1, 1, 0], newPaint());
  };
  return { width: width * detail, height: height * detail, quality: 90, draw };
}

export const pictures = {
  ...Object.fromEntries(SPECIES.map(({ id }, species) => [`tank-${id}`, preview(species)])),
  'tank-ground': {
    width: GROUND.width * GROUND.detail,
    height: GROUND.height * GROUND.detail,
    quality: 84,
    draw(canvas: SkCanvas) {
      canvas.scale(GROUND.detail, GROUND.detail);
      paintGround(canvas);
    },
  },
  'tank-fish': { width: FISH_SHEET.width, height: FISH_SHEET.height, quality: 92, draw: paintShoal },
  'tank-leaves': { width: LEAF_SHEET.width, height: LEAF_SHEET.height, quality: 86, draw: paintLeaves },
  // It is no colour: it is kept as it is.
  'tank-light': { width: LIGHT_TILE, height: LIGHT_TILE, quality: 100, draw: paintLight },
};
