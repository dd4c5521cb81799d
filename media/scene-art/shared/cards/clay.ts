import { FillType, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, channels, fill, inside, line, shape } from '@/kit/canvas/brush';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { type Rand, randRange } from '@/kit/numbers/random';

/** The colour of all shadows: warm, never black. */
const DUSK: Colour = [44, 30, 34];

/** A shape whose inner outlines are holes, as in an 8. */
const cutOut = (svg: string) => Skia.PathBuilder.Make().addPath(shape(svg)).setFillType(FillType.EvenOdd).detach();

/** Everything but the shape: its blurred edge falls into the shape. */
function rest(svg: string) {
  const whole = Skia.Path.Rect({ x: -400, y: -400, width: 900, height: 1000 });
  return Skia.PathBuilder.Make().addPath(whole).addPath(shape(svg)).setFillType(FillType.EvenOdd).detach();
}

export const disc = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 1 ${2 * rx} 0a${rx} ${ry} 0 1 1 ${-2 * rx} 0Z`;

export const box = (x: number, y: number, width: number, height: number, r: number) =>
  `M${x + r} ${y}h${width - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${height - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}h${2 * r - width}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - height}a${r} ${r} 0 0 1 ${r} ${-r}Z`;

/** A leaf that grows upwards from its stalk, turned by some degrees. */
export function leaf(x: number, y: number, size: number, turn: number) {
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180) * size, Math.cos((turn * Math.PI) / 180) * size];
  const at = (u: number, v: number) => `${(x + u * cos + v * sin).toFixed(2)} ${(y + u * sin - v * cos).toFixed(2)}`;
  return `M${at(0, 0)}C${at(-0.42, 0.25)} ${at(-0.3, 0.75)} ${at(0, 1)}C${at(0.3, 0.75)} ${at(0.42, 0.25)} ${at(0, 0)}Z`;
}

/** A cubic curve from the root of a hair to its tip: four points. */
export type Guide = readonly [number, number, number, number, number, number, number, number];

type Relief = {
  /** How thick the piece is, in hundredths of the card's width. */
  thick?: number;
  /** How dark its shadow is, from 0 to 1. */
  cast?: number;
  /** How much its edge shines. Cloth 0.5, clay 1, metal 2. */
  shine?: number;
};

/** Draws things as if cut from clay, felt and paper, laid on each other, with the light from the upper left. */
export type Brush = ReturnType<typeof newBrush>;

export function newBrush(canvas: SkCanvas, rand: Rand, /** -1 on a canvas that is upside down. */ light = 1) {
  const moved = (dx: number, dy: number, draw: () => void) => {
    canvas.save();
    canvas.translate(dx * light, dy * light);
    draw();
    canvas.restore();
  };
  const shaded = (svg: string, colour: Colour, bright: number, dark: number) => {
    const { x, y, width, height } = shape(svg).getBounds();
    return across(
      [x + width * (0.5 - 0.3 * light), y + height * (0.5 - 0.5 * light)],
      [x + width * (0.5 + 0.3 * light), y + height * (0.5 + 0.5 * light)],
      [
        [0, mix(colour, WHITE, bright)],
        [0.45, colour],
        [1, mix(colour, DUSK, dark)],
      ],
    );
  };
  const within = (svg: string, draw: () => void) => inside(canvas, cutOut(svg), draw);

  return {
    canvas,
    rand,
    inside: within,
    /** A piece that lies on top of what is there. */
    clay(svg: string, colour: string, { thick = 1.2, cast = 0.4, shine = 1 }: Relief = {}) {
      const path = cutOut(svg);
      const tone = channels(colour);
      if (cast) moved(thick * 0.6, thick * 1.1, () => canvas.drawPath(path, fill(DUSK, cast, thick * 0.9)));
      canvas.drawPath(path, shaded(svg, tone, 0.1, 0.14));
      const outside = rest(svg);
      within(svg, () => {
        moved(-thick * 0.55, -thick * 0.75, () => canvas.drawPath(outside, fill(mix(tone, DUSK, 0.75), 0.55, thick * 0.55)));
        moved(thick * 0.4, thick * 0.5, () =>
          canvas.drawPath(outside, fill(mix(tone, WHITE, 0.75), Math.min(1, 0.55 * shine), thick * 0.32)),
        );
      });
    },
    /** A hollow that is pressed into what is there. */
    press(svg: string, colour: string, deep = 2) {
      const tone = channels(colour);
      canvas.drawPath(shape(svg), shaded(svg, tone, 0, -0.06));
      const outside = rest(svg);
      within(svg, () => {
        moved(deep * 0.8, deep * 1.1, () => canvas.drawPath(outside, fill(mix(tone, DUSK, 0.8), 0.5, deep * 0.8)));
        moved(-deep * 0.2, -deep * 0.25, () => canvas.drawPath(outside, fill(WHITE, 0.55, deep * 0.12)));
      });
    },
    flat: (svg: string, colour: string, opacity = 1, blur = 0) => canvas.drawPath(shape(svg), fill(colour, opacity, blur)),
    line: (svg: string, width: number, colour: string, opacity = 1, blur = 0) =>
      canvas.drawPath(shape(svg), line(colour, width, opacity, blur)),
    /** Hair by hair between the guides, the dark ones first. `tones` go from the shade to the light. */
    locks(guides: readonly Guide[], tones: readonly string[], count: number, width = 0.8) {
      const colours = tones.map(channels);
      for (let i = 0; i < count; i++) {
        const at = rand() * (guides.length - 1);
        const left = guides[Math.floor(at)];
        const right = guides[Math.floor(at) + 1] ?? left;
        const [x0, y0, x1, y1, x2, y2, x3, y3] = left.map(
          (value, k) => value + (right[k] - value) * (at % 1) + randRange(rand, -1, 1) * (k < 2 ? 0.5 : 1.1),
        );
        const length = Math.hypot(x3 - x0, y3 - y0) || 1;
        const [nx, ny] = [(-(y3 - y0) / length) * width, ((x3 - x0) / length) * width];
        const hair = `M${x0} ${y0}C${x1 + nx} ${y1 + ny} ${x2 + nx} ${y2 + ny} ${x3} ${y3}C${x2 - nx} ${y2 - ny} ${x1 - nx} ${y1 - ny} ${x0} ${y0}Z`;
        const tone = (i / count) * (colours.length - 1);
        const next = Math.min(colours.length - 1, Math.floor(tone) + 1);
        canvas.drawPath(shape(hair), fill(mix(colours[Math.floor(tone)], colours[next], tone % 1), 0.85));
      }
    },
    /** Curls within a shape: small open rings. */
    curls(svg: string, tones: readonly string[], count: number, size: number) {
      const path = shape(svg);
      const { x, y, width, height } = path.getBounds();
      for (let i = 0; i < count; i++) {
        const [cx, cy] = [x + rand() * width, y + rand() * height];
        if (!path.contains(cx, cy)) continue;
        const r = size * randRange(rand, 0.6, 1.1);
        const ring = line(tones[Math.floor((i / count) * tones.length)], size * 0.42, 0.9);
        canvas.drawArc({ x: cx - r, y: cy - r, width: 2 * r, height: 2 * r }, rand() * 360, randRange(rand, 150, 300), false, ring);
      }
    },
  };
}
