/*
 * Paints what doesn't move: the table with the glazed tray, and the wall with its shelf of earlier
 * finds. Both take their measures from a `Place` and their colours from one of the `MODES`, so day
 * and dark share all of the drawing. The tray's rim and shadow come from a shader, worked out from
 * the distance to the tray's edge. Each painter lays the background first, then shadows, then what
 * casts them.
 */
import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { across, around, channels, colourShare, evenly, fill, newPaint, oval } from '@/kit/canvas/brush';
import { compile, rgb } from '@/kit/canvas/shader';
import { paintStill, type Still } from '@/kit/canvas/still';
import { mix } from '@/kit/numbers/colour';
import { DIGS } from './digs';
import { type Place, RIM } from './places';
import { FIND } from './shipped';

export type Mode = {
  wall: [string, string, string];
  glaze: string;
  /** Sunlight, the light of the room, and what the sand throws back: red, green and blue. */
  light: number[];
  sand: number[];
  /** What is left of a picture's colours. */
  share: [number, number, number];
};

export const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    wall: ['#C9A3B1', '#AE8797', '#8C6A7E'],
    glaze: '#DDB0C2',
    light: [1.26, 1.17, 1.06, 0.44, 0.43, 0.5, 0.34, 0.22, 0.2],
    sand: [0.95, 0.79, 0.55],
    share: [1, 1, 1],
  },
  dark: {
    wall: ['#523B4C', '#3A2A3B', '#22182A'],
    glaze: '#80607A',
    light: [0.94, 0.8, 0.68, 0.24, 0.22, 0.32, 0.2, 0.13, 0.14],
    sand: [0.86, 0.69, 0.47],
    share: [0.72, 0.64, 0.68],
  },
};

/**
 * `far` is the distance to the tray's rounded edge, below 0 inside. With a rim 21 wide, `t` is 1
 * at the outer edge (d = 21), 0 on the ridge (d = 10.5) and -1 from d = 0 inwards, so the rim is
 * lit like a half-round bar. Further out lies the shadow, shifted right and down; deeper in than 8
 * nothing is painted. The small number added before `normalize` keeps it from dividing by 0 where
 * the differences cancel out. The glaze is written into the source, so each glaze needs a shader
 * of its own.
 */
const RING = (glaze: string) =>
  compile(`
uniform float4 tray;
uniform float2 more;
float far(float2 p) {
  float2 b = abs(p - tray.xy) - tray.zw + more.x;
  return length(max(b, 0.0)) + min(max(b.x, b.y), 0.0) - more.x;
}
half4 main(float2 p) {
  float d = far(p);
  float wide = more.y;
  float2 out2 = normalize(float2(far(p + float2(1, 0)) - far(p - float2(1, 0)), far(p + float2(0, 1)) - far(p - float2(0, 1))) + 0.0001);
  if (d > wide) {
    // Its shadow on the table.
    float s = far(p - float2(13, 18)) - wide;
    float near = d - wide;
    float dark = 0.46 / (1.0 + exp(s / 6.5)) + 0.34 * exp(-near / 4.5);
    return half4(0.1, 0.03, 0.09, 1) * half(dark * 0.82);
  }
  if (d < -8.0) return half4(0);
  float t = clamp((d - 0.5 * wide) / (0.5 * wide), -1.0, 1.0);
  float3 n = float3(out2 * t, sqrt(max(1.0 - t * t, 0.0)));
  float3 l = normalize(float3(-0.55, -0.62, 0.62));
  float lit = max(dot(n, l), 0.0);
  float3 c = ${rgb(glaze)};
  c = c * (0.56 + 0.42 * lit + 0.18 * n.z);
  float3 r = reflect(float3(0, 0, -1), n);
  float gloss = smoothstep(0.22, 0.07, abs(dot(r.xy, normalize(float2(-0.55, -0.62))) - 0.66)) * smoothstep(0.3, 0.85, dot(out2 * sign(t), normalize(float2(-0.55, -0.62))));
  c += 0.2 * gloss * (0.6 + 0.4 * ${rgb(glaze)});
  return half4(half3(clamp(c, 0.0, 1.0)), 1) * half(clamp((wide - d) * 2.0, 0.0, 1.0));
}`);

/** The table, and the tray on it. */
export function paintTable({ width, height, tray }: Place, { wall, glaze }: Mode): Still {
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(around([0.1 * width, 0.06 * height], 1.12 * height, evenly(wall)));
      const ring = newPaint();
      const middle = [tray.x + tray.width / 2, tray.y + tray.height / 2, tray.width / 2, tray.height / 2];
      // Six numbers in the order of the uniforms: the tray's middle and half its size fill `tray`,
      // corner and rim fill `more`.
      ring.setShader(RING(glaze).makeShader([...middle, tray.corner, RIM]));
      canvas.drawRect(Skia.XYWHRect(0, 0, width, height), ring);
    },
    1.5,
  );
}

/** A board on the wall, of the same glaze. */
function paintBoard(canvas: SkCanvas, { shelf: { x, y, width } }: Place, { glaze }: Mode) {
  const left = x - width / 2;
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left + 5, y + 8, width, 12), 6, 6), fill('#1E0A1C', 0.34, 6));
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(left, y, width, 11), 5.5, 5.5),
    across(
      [0, y],
      [0, y + 11],
      [
        [0, mix(channels(glaze), [255, 255, 255], 0.25)],
        [0.4, glaze],
        [1, mix(channels(glaze), [60, 20, 50], 0.35)],
      ],
    ),
  );
}

/** The wall behind a find, and your museum: all that have been found before it. */
export function paintWall(canvas: SkCanvas, place: Place, mode: Mode, finds: SkImage, found: number) {
  const { width, height, shelf } = place;
  canvas.drawPaint(around([0.16 * width, 0.1 * height], 1.02 * height, evenly(mode.wall)));
  if (found === 0) return;
  paintBoard(canvas, place, mode);
  const paint = newPaint();
  paint.setColorFilter(colourShare(...mode.share));
  // Shared out among all digs, not only those found, so finds keep their size as the shelf fills.
  // A shelf 376 wide with twelve digs gives each at most 30, and a picture up to 37.5 wide:
  // neighbours' pictures may overlap a little.
  const apart = Math.min(FIND.width, (shelf.width - 16) / DIGS.length);
  const size = Math.min(1, (apart * 1.25) / FIND.width);
  for (let n = 0; n < Math.min(found, DIGS.length); n++) {
    // The row is centred: three finds lie at -1, 0 and 1 times `apart` from the middle. Rounds
    // beyond the last dig add none.
    const x = shelf.x + (n - (Math.min(found, DIGS.length) - 1) / 2) * apart;
    const [wide, high] = [size * FIND.width, size * FIND.height];
    canvas.drawOval(oval(x + 3, shelf.y + 1.5, 0.26 * wide, 2.4), fill('#1E0A1C', 0.4, 2));
    // All finds lie side by side in one picture, `FIND.detail` pixels to a point, so the n-th is
    // cut out by its number.
    const from = Skia.XYWHRect(n * FIND.width * FIND.detail, 0, FIND.width * FIND.detail, FIND.height * FIND.detail);
    const to = Skia.XYWHRect(x - wide / 2, shelf.y - high + 3, wide, high);
    canvas.drawImageRectOptions(finds, from, to, FilterMode.Linear, MipmapMode.Linear, paint);
  }
}
