import {
  BlendMode,
  FilterMode,
  MipmapMode,
  PaintStyle,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { newSprites, type Sprites, square } from '@/kit/canvas/sprites';
import { paintStill, SHARP, type Still, spreadLight } from '@/kit/canvas/still';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { SPINNER_SHADER } from './shader';
import { type Place, SIZES } from './spinners';

const MODES = {
  light: {
    wall: ['#F6C2AE', '#ECA48D', '#DC8A74'],
    pane: '#FFF3E8',
    shine: 0.42,
    top: ['#F3AE98', '#E58F78', '#D27863'],
    rim: '#F9CDBB',
    edge: '#B65D4B',
    shade: '#6E2A26',
    lit: 1,
  },
  dark: {
    wall: ['#7A4640', '#593030', '#3A1E22'],
    pane: '#FFD9C4',
    shine: 0.09,
    top: ['#8F5349', '#74403A', '#582E2D'],
    rim: '#AD6C5E',
    edge: '#3F1D1F',
    shade: '#1C0A10',
    lit: 0.8,
  },
} as const;

const CREAM = [1, 0.965, 0.91];
/** Body and weights of five spinners, from the lowest to the uppermost: each round has others. The rings are always cream. */
const SETS = [
  ['#459ED6 #ED998F', '#FCC75C #E67866', '#54BDA6 #FCCC73', '#E66B6B #66B3D9', '#9987DB #FAB880'],
  ['#5E77C9 #F4C97A', '#F08A79 #7FC3C9', '#F7C872 #6E84CF', '#6FBFA4 #F2A58E', '#B394D6 #F4CF86'],
  ['#3E9C8F #F6CD84', '#F3A25E #4FA79B', '#F2D780 #E4806F', '#E5727C #8ED0BB', '#6B7FC6 #F7D68E'],
  ['#C65F7C #F5CF9B', '#F2A9A0 #B5597F', '#8D76C9 #F6C67F', '#F5CE7E #9A6DBB', '#5AAFC2 #F5B7A0'],
  ['#7BA64B #F3D27A', '#F4D06B #6F9D5A', '#F08E62 #A7C46D', '#5BA9C6 #F6D98C', '#D96E7B #BBD383'],
  ['#3C6FA8 #9FD6E0', '#6CC4D4 #3F74AF', '#F4EBD2 #4E9CC4', '#F5B46C #4B88B8', '#EB7D6B #A5DCE2'],
] as const;

const share = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);
/** Nine numbers a spinner: body, rings, and what sits in them. */
const COLOURS = SETS.map((set) => set.map((pair) => [...share(pair.slice(0, 7)), ...CREAM, ...share(pair.slice(8))]));

export type SpinnerArt = {
  room: Still;
  /** What the next one lies on. */
  dish: Still;
  effect: SkRuntimeEffect;
  children: SkShader[];
  pictures: SkImage[];
  skin: SkPaint;
  plain: SkPaint;
  spot: Soft;
  glow: SkPaint;
  ring: Still;
  /** One petal of light, from the axle outwards. */
  petal: Still;
  /** The ladybird, and its paint. */
  guest: SkImage;
  small: SkPaint;
  /** What is left of each finished flower, in the colours of its set. */
  wreath: Sprites;
  colours: typeof COLOURS;
  lit: number;
};

/** A thick, glazed disc, seen from above. */
function paintDisc(canvas: SkCanvas, r: number, dark: boolean) {
  const { pane, top, rim, edge } = MODES[dark ? 'dark' : 'light'];
  canvas.drawCircle(1.5, 4, r, fill(edge));
  canvas.drawCircle(0, 0, r, across([-r, -r], [r * 0.7, r * 0.7], evenly([rim, top[0], top[2]])));
  canvas.drawCircle(1, 1.5, r - 0.045 * r - 2, across([-r, -r], [r * 0.7, r], evenly(top)));
  canvas.drawArc({ x: 4 - r, y: 4 - r, width: 2 * r - 8, height: 2 * r - 8 }, 196, 66, false, line(pane, 3.2, dark ? 0.3 : 0.75, 1.6));
}

function paintDish({ scale }: Place, dark: boolean) {
  return paintStill(
    [-76, -76, 156, 160],
    (canvas) => {
      canvas.drawCircle(6, 8, 58, fill(MODES[dark ? 'dark' : 'light'].shade, 0.24, 8));
      paintDisc(canvas, 56, dark);
    },
    Math.min(SHARP, 2) * scale,
  );
}

function paintRoom({ width, height }: Looks['area'], place: Place, dark: boolean) {
  const room = MODES[dark ? 'dark' : 'light'];
  const { pane, shine, shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      spreadLight(canvas, width, height, 0.5, (small) => {
        const { x, y, scale } = place;
        drawWall(small, { width, height }, room, { x: x - 196 * scale, y: y - 330 * scale, scale: 1.04 * scale });
        small.translate(place.x, place.y);
        small.scale(place.scale, place.scale);
        small.drawCircle(26, 34, 200, fill(shade, 0.34, 18));
        small.drawCircle(8, 12, 199, fill(shade, 0.4, 6));
      });
      canvas.translate(place.x, place.y);
      canvas.scale(place.scale, place.scale);
      paintDisc(canvas, 198, dark);
      canvas.drawCircle(
        0,
        0,
        190,
        around([-70, -90], 260, [
          [0, pane, shine * 0.55],
          [1, pane, 0],
        ]),
      );
      // the pin, which one sees when they have taken off
      canvas.drawCircle(6, 9, 11, fill(shade, 0.5, 3));
      canvas.drawCircle(
        0,
        0,
        9,
        across([-8, -8], [8, 8], evenly(dark ? ['#D9B072', '#8A6238', '#57391F'] : ['#FFF0C9', '#E0AE62', '#A8703A'])),
      );
      canvas.drawCircle(-2.6, -3, 2.6, fill(pane, dark ? 0.5 : 0.9, 0.8));
    },
    Math.min(SHARP, 2),
  );
}

/** A small flower under the glaze, from above: each spinner of its set is one ring of petals. */
function paintFlower(canvas: SkCanvas, set: number, shade: string) {
  canvas.drawCircle(0.6, 1, 17, fill(shade, 0.25, 1.5));
  SETS[set].forEach((pair, i) => {
    const far = 11.5 * SIZES[i];
    const [body, weight] = pair.split(' ');
    for (let petal = 0; petal < 3; petal++) {
      const angle = -Math.PI / 2 + (i % 2) * (Math.PI / 3) + (petal * 2 * Math.PI) / 3;
      const [x, y] = [far * Math.cos(angle), far * Math.sin(angle)];
      canvas.drawCircle(x, y, 6.6 * SIZES[i], fill(body));
      canvas.drawCircle(x, y, 3 * SIZES[i], fill(weight));
    }
  });
}

const PICTURES = ['spinner-guest', 'spinner-matter', 'spinner-facing', 'spinner-matter-fast', 'spinner-facing-fast'] as const;

export async function paintSpinners(place: Place, { dark, area }: Looks): Promise<SpinnerArt> {
  const [guest, ...pictures] = await Promise.all(PICTURES.map((name) => loadImage(artPictures[name])));
  const { shade, lit } = MODES[dark ? 'dark' : 'light'];
  const wreath = newSprites(SETS.length, square(48), 16, (canvas, set) => paintFlower(canvas, set, shade));
  const small = newPaint();
  if (dark) {
    const dim = colourShare(0.74, 0.66, 0.66);
    small.setColorFilter(dim);
    wreath.dots.paint.setColorFilter(dim);
  }
  return {
    room: paintRoom(area, place, dark),
    dish: paintDish(place, dark),
    effect: compile(SPINNER_SHADER),
    children: pictures.map((image) => image.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None)),
    pictures,
    skin: newPaint(),
    plain: newPaint(),
    spot: newSoft(shade, 40),
    glow: softLight('#FFB84D', undefined, BlendMode.Screen),
    ring: paintStill(
      [-1.3, -1.3, 2.6, 2.6],
      (canvas) =>
        canvas.drawCircle(
          0,
          0,
          1.3,
          around([0, 0], 1.3, [
            [0, shade, 0.8],
            [0.55, shade, 0.74],
            [0.76, shade, 0.34],
            [0.9, shade, 0.08],
            [1, shade, 0],
          ]),
        ),
      60,
    ),
    petal: paintStill(
      [-34, -6, 68, 112],
      (canvas) => {
        const petal = Skia.PathBuilder.Make().moveTo(0, 0).cubicTo(-40, 44, -26, 92, 0, 100).cubicTo(26, 92, 40, 44, 0, 0).close().detach();
        canvas.drawPath(
          petal,
          across(
            [0, 0],
            [0, 100],
            [
              [0, '#FFD98A', 0],
              [0.5, '#FFE9B8', 0.34],
              [1, '#FFFBF0', 0.8],
            ],
          ),
        );
        // its edge fades towards the axle
        const edge = across(
          [0, 20],
          [0, 100],
          [
            [0, '#FFFFFF', 0],
            [1, '#FFFFFF', 0.9],
          ],
        );
        edge.setStyle(PaintStyle.Stroke);
        edge.setStrokeWidth(2);
        canvas.drawPath(petal, edge);
      },
      2,
    ),
    guest,
    small,
    wreath,
    colours: COLOURS,
    lit,
  };
}

export function freeSpinners({ room, dish, effect, spot, ring, petal, pictures, guest, wreath }: SpinnerArt) {
  'worklet';
  for (const { image } of [room, dish, spot.spot, ring, petal, wreath.dots]) image.dispose();
  for (const image of [...pictures, guest]) image.dispose();
  effect.dispose();
}
