import { type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { paintCatShadow } from '@/kit/canvas/cat';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import type { Still } from '@/kit/canvas/still';
import { type Cloth, newShades, type Shades } from '../../shared/folding/draw';
import { LAMP, openWardrobe, tinted } from './cloths';
import { type Part, THINGS, UNDYED } from './pictures';
import type { Places } from './places';
import { paintRoom } from './room';
import { type Folded, foldAll } from './stack';

export type LaundryArt = {
  room: Still;
  basket: { hollow: Still; heap: Still; front: Still };
  ball: Still;
  socks: Still[];
  pairs: Still[];
  /** It was painted by lamp light: by day the paint takes the warmth away again. */
  cat: { sheet: SkImage; shadow: Still; paint: SkPaint };
  /** What each piece is drawn with; nothing for socks. */
  wardrobe: (Cloth | undefined)[];
  folded: (Folded | undefined)[];
  shades: Shades;
  shade: SkPaint;
  over: SkPaint;
  /** For the shipped things, which were painted by day. */
  lit: SkPaint;
  shipped: SkImage[];
};

const partOf = (image: SkImage, { x, y, left, top, width, height }: Part, detail: number): Still => ({
  image,
  whole: Skia.XYWHRect(x * detail, y * detail, width * detail, height * detail),
  place: Skia.XYWHRect(left, top, width, height),
});

const BY_DAY = [0.86, 0.2, 0, 0, 0, 0.2, 0.86, 0.06, 0, 0.01, 0.2, 0.56, 0.42, 0, 0.02];
const [RED, GREEN, BLUE] = LAMP;
const BY_LAMP = [RED, 0, 0, 0, 0, 0, GREEN, 0, 0, 0, 0, 0, BLUE, 0, 0];

export async function paintLaundry(places: Places, basket: number, dark: boolean): Promise<LaundryArt> {
  const names = ['laundry-terry', 'window-wall', 'window-grey', 'laundry-things', 'laundry-undyed'] as const;
  const [terry, waves, cat, things, undyed] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const thing = (part: Part) => partOf(things, part, THINGS.detail);
  const plain = (part: Part) => partOf(undyed, part, UNDYED.detail);
  const folded = ({ top, roll }: { top: Part; roll: Part }) => ({ top: plain(top), roll: plain(roll) });
  const weaves = { terry: folded(UNDYED.terry), shirt: folded(UNDYED.shirt), linen: folded(UNDYED.linen) };
  return {
    room: paintRoom(places, waves, dark),
    basket: { hollow: thing(THINGS.hollow), heap: thing(THINGS.heap), front: thing(THINGS.front) },
    ball: thing(THINGS.ball),
    socks: THINGS.socks.map(thing),
    pairs: THINGS.pairs.map(thing),
    cat: { sheet: cat, shadow: paintCatShadow(), paint: dark ? newPaint() : tinted(BY_DAY) },
    wardrobe: openWardrobe(basket, terry, waves, plain(UNDYED.seams), dark),
    folded: foldAll(basket, weaves, dark),
    shades: newShades(dark ? '#04100D' : '#123028', dark ? 1.3 : 1),
    shade: softLight(dark ? '#04100D' : '#1F4A3C'),
    over: newPaint(),
    lit: dark ? tinted(BY_LAMP) : newPaint(),
    shipped: [terry, waves, things, undyed, cat],
  };
}

export function freeLaundry({ room, cat, shipped }: LaundryArt) {
  'worklet';
  room.image.dispose();
  cat.shadow.image.dispose();
  for (const image of shipped) image.dispose();
}
