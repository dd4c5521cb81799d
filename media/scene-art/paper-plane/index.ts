import { AlphaType, ColorType, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { CLOUD, CLOUDS } from '@/engine/paper-plane/clouds';
import { HILLS } from '@/engine/paper-plane/hills';
import { CELL, DETAIL, HOUSES, MARGIN } from '@/engine/paper-plane/houses';
import { LOOKS } from '@/engine/paper-plane/looks';
import { PEOPLE, PERSON } from '@/engine/paper-plane/people';
import { model } from './clay';
import { drawHills } from './hills';
import { cat, cloudOf, houseOf, personOf } from './solids';

const sheet = (width: number, height: number, quality: number, paint: (pixels: Uint8Array) => void) => ({
  width,
  height,
  quality,
  draw(canvas: SkCanvas) {
    const pixels = new Uint8Array(4 * width * height);
    paint(pixels);
    const format = { width, height, alphaType: AlphaType.Unpremul, colorType: ColorType.RGBA_8888 };
    const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * width);
    if (image) canvas.drawImage(image, 0, 0);
  },
});

const [wide, high] = [CELL.width * DETAIL, CELL.height * DETAIL];

const hills = (mode: keyof typeof LOOKS) => ({
  width: HILLS.width,
  height: HILLS.height,
  quality: 99,
  draw: (canvas: SkCanvas) => drawHills(canvas, LOOKS[mode]),
});

export const pictures = {
  'plane-hills': hills('light'),
  'plane-hills-dark': hills('dark'),
  'plane-town': sheet(HOUSES.length * wide, high, 82, (pixels) =>
    HOUSES.forEach((house, i) => {
      const box = { x: i * wide, y: 0, width: wide, height: high };
      model(pixels, HOUSES.length * wide, box, DETAIL, high, MARGIN * DETAIL, houseOf(house));
    }),
  ),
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
