import { AlphaType, ColorType, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { CLOUD, CLOUDS } from '@/engine/games/paper-plane/clouds';
import { HILLS } from '@/engine/games/paper-plane/hills';
import { CELL, DETAIL, HOUSES, MARGIN } from '@/engine/games/paper-plane/houses';
import { LOOKS } from '@/engine/games/paper-plane/looks';
import { PEOPLE, PERSON } from '@/engine/games/paper-plane/people';
import { THINGS } from '@/engine/games/paper-plane/things';
import { paintImage } from '@/kit/canvas/paint';
import { model } from './clay';
import { drawHills } from './hills';
import { cat, cloudOf, houseOf, personOf } from './solids';
import { drawThings } from './things';

function sheet(width: number, height: number, quality: number, paint: (pixels: Uint8Array) => void) {
  let image: SkImage | null = null;
  const draw = (canvas: SkCanvas) => {
    if (!image) {
      const pixels = new Uint8Array(4 * width * height);
      paint(pixels);
      const format = { width, height, alphaType: AlphaType.Unpremul, colorType: ColorType.RGBA_8888 };
      image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * width);
    }
    if (image) canvas.drawImage(image, 0, 0);
  };
  return { width, height, quality, draw };
}

const [wide, high] = [CELL.width * DETAIL, CELL.height * DETAIL];

const hills = (mode: keyof typeof LOOKS) => ({
  width: HILLS.width,
  height: HILLS.height,
  quality: 99,
  draw: (canvas: SkCanvas) => drawHills(canvas, LOOKS[mode]),
});

const town = sheet(HOUSES.length * wide, high, 82, (pixels) =>
  HOUSES.forEach((house, i) => {
    const box = { x: i * wide, y: 0, width: wide, height: high };
    model(pixels, HOUSES.length * wide, box, DETAIL, high, MARGIN * DETAIL, houseOf(house));
  }),
);

const things = (mode: keyof typeof LOOKS) => ({
  width: THINGS.width,
  height: THINGS.height,
  quality: 88,
  draw: (canvas: SkCanvas) => drawThings(canvas, LOOKS[mode], paintImage(town.width, town.height, town.draw)),
});

export const pictures = {
  'plane-hills': hills('light'),
  'plane-hills-dark': hills('dark'),
  'plane-town': town,
  'plane-things': things('light'),
  'plane-things-dark': things('dark'),
  'plane-people': sheet((PEOPLE.length + 1) * PERSON.width, PERSON.height, 84, (pixels) =>
    [...PEOPLE.map(personOf), cat()].forEach((somebody, i) => {
      const box = { x: i * PERSON.width, y: 0, width: PERSON.width, height: PERSON.height };
      model(pixels, (PEOPLE.length + 1) * PERSON.width, box, PERSON.detail, PERSON.height - 2, PERSON.width / 2, somebody);
    }),
  ),
  'plane-clouds': sheet(CLOUD.width, CLOUD.height * CLOUDS.length, 84, (pixels) =>
    CLOUDS.forEach((balls, i) => {
      const box = { x: 0, y: i * CLOUD.height, width: CLOUD.width, height: CLOUD.height };
      model(pixels, CLOUD.width, box, CLOUD.detail, CLOUD.height / 2, CLOUD.width / 2, cloudOf(balls));
    }),
  ),
};
