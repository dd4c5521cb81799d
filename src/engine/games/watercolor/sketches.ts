import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { line, mottle, oval, shape, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { COLS, ROWS } from './sheet';

/** A leaf from its foot, so long, turned from upwards by so many degrees, with its vein. */
function leaf(x: number, y: number, long: number, turn: number) {
  const angle = (turn * Math.PI) / 180;
  const at = (along: number, aside: number) =>
    [x + long * (along * Math.sin(angle) + aside * Math.cos(angle)), y - long * (along * Math.cos(angle) - aside * Math.sin(angle))]
      .map((n) => n.toFixed(1))
      .join(' ');
  return `M${at(0, 0)}C${at(0.25, 0.3)} ${at(0.7, 0.28)} ${at(1, 0)}C${at(0.7, -0.22)} ${at(0.25, -0.28)} ${at(0, 0)}M${at(0, 0)}Q${at(0.5, 0.06)} ${at(0.85, 0.01)}`;
}

const tulip = (x: number, y: number) =>
  `M${x - 9} ${y}c-2-10 1-17 4-21l5 6 5-6c3 4 6 11 4 21c-3 8-15 8-18 0M${x - 4} ${y - 15}c-3 8-2 15 3 21M${x + 4} ${y - 15}c3 8 2 15-2 21`;

const fir = (x: number, y: number, size: number) => {
  const s = (n: number) => (n * size).toFixed(1);
  return `M${x} ${y}l${s(-4)} ${s(8)}h${s(2)}l${s(-5)} ${s(9)}h${s(2.5)}l${s(-6)} ${s(10)}h${s(21)}l${s(-6)} ${s(-10)}h${s(2.5)}l${s(-5)} ${s(-9)}h${s(2)}zM${x} ${(y + 27 * size).toFixed(1)}v${s(5)}`;
};

const GRAPHITE = '#4A4B55';

/** On a sheet of 100 by 125, with its name, its lines and its circles. */
const SKETCHES: readonly { name: string; lines: string; circles?: readonly (readonly [x: number, y: number, radius: number])[] }[] = [
  {
    name: 'hills by a lake',
    lines: `M0 56C10 48 20 40 31 45C41 50 46 57 56 52C66 46 76 37 88 43C94 46 97 49 100 50M0 71C14 61 30 63 42 69C53 75 62 76 72 72C83 67 92 64 100 66M0 86C20 82 44 88 62 86C80 84 90 82 100 84M26 97h17M50 103h24M16 110h13M62 114h18${fir(16, 40, 0.9)}${fir(29, 50, 0.66)}${fir(84, 46, 0.7)}`,
    circles: [[67, 24, 8.5]],
  },
  {
    name: 'pear',
    lines: `M50 36C43 36 41 43 40 51C39 62 25 68 24 85C23 101 36 109 50 109C64 109 77 101 76 85C75 68 61 62 60 51C59 43 57 36 50 36ZM50 37C49 30 52 24 56 20M44 108C47 105 53 105 56 108M4 103H25M76 103H96${leaf(53, 28, 32, 68)}`,
  },
  {
    name: 'sailing boat',
    lines: `M22 82H78C75 90 68 95 59 95H39C31 95 25 90 22 82ZM50 82V26M53 30C67 44 73 61 74 77H53ZM47 37C41 52 33 66 27 77H47ZM0 78H24M76 78H100M4 101c6-4 11-4 17 0s11 4 17 0s11-4 17 0M46 111c6-4 11-4 17 0s11 4 17 0s11-4 17 0M12 34c3-4 6-4 8 0c2-4 5-4 9-1M26 23c2-3 4-3 6 0c2-3 4-3 7-1`,
  },
  {
    name: 'twig',
    lines: `M44 120C47 98 52 76 51 54C50 40 52 28 57 17${leaf(57, 18, 17, 22)}${leaf(52, 38, 27, 62)}${leaf(51, 44, 27, -50)}${leaf(52, 62, 31, 72)}${leaf(51, 70, 31, -60)}${leaf(49, 86, 28, 80)}${leaf(48, 94, 27, -68)}`,
  },
  {
    name: 'tulips in a jar',
    lines: `${tulip(28, 42)}${tulip(52, 30)}${tulip(75, 46)}M28 48C32 62 43 70 46 79M52 36C53 52 50 66 50 79M75 52C70 64 58 70 54 79M37 79H63M38 79C38 84 31 86 31 96C31 108 35 114 40 114H60C65 114 69 108 69 96C69 86 62 84 62 79M32 95C42 92 56 98 68 94M10 110H32M68 110H92${leaf(47, 78, 30, -62)}`,
  },
  {
    name: 'lighthouse',
    lines: `M41 94L45 45H57L61 94M42 45H60V41H42ZM46 41V31H56V41M44 31L51 23L58 31ZM44 60H58.500M43 76H59.500M49 94V86C49 83 53 83 53 86V94M0 107C12 100 22 94 34 94H68C78 96 86 105 100 107M64 94V84L74 77L84 84V97M6 115c5-3 9-3 14 0s9 3 14 0M60 117c5-3 9-3 14 0s9 3 14 0M60 34L96 24M60 38L96 44`,
    circles: [[20, 24, 7]],
  },
  {
    name: 'cat at the window',
    lines: `M38 55C30 64 27 78 27 92C27 103 31 108 36 108H64C69 108 73 103 73 92C73 78 70 64 62 55M33 43C30 35 31 27 33 21L43 29C48 27 52 27 57 29L67 21C69 27 70 35 67 43C66 53 59 58 50 58C41 58 34 53 33 43ZM72 99C84 106 95 97 90 88C87 83 80 86 83 91M0 108H100M0 114H100M50 108V98M8 0V108M92 0V82`,
    circles: [[77, 20, 8]],
  },
  {
    name: 'whale',
    lines: `M10 72C13 52 34 44 54 50C66 54 72 60 78 57C83 54 82 46 76 40C83 38 88 41 90 47C91 42 94 39 98 39C98 48 94 54 88 58C86 75 70 90 46 91C24 92 11 84 10 72ZM10 74C20 80 32 79 39 73M46 82C46 90 52 98 60 99C61 92 57 85 52 81M38 43C38 34 33 30 27 32M38 43C38 34 44 29 50 32M2 106c6-4 11-4 17 0s11 4 17 0s11-4 17 0s11 4 17 0s11-4 17 0M18 87C26 90 34 90 41 88`,
    circles: [[31, 66, 1.6]],
  },
];

/** 0 is none. */
export const NAMES = ['none', ...SKETCHES.map(({ name }) => name)];

/** What there is to say of each once it hangs on the line. */
export const SEEN = [
  '',
  'The lake has seen worse weather.',
  'A pear, more or less.',
  'It floats.',
  'The twig has come into leaf.',
  'These need no water.',
  'Ships will find it.',
  'The cat did not ask to be painted.',
  'The whale is said to be like that.',
];

/** A sketch is drawn so many times as large on a canvas that makes it small: a phone leaves only whole numbers of a trembling line. */
const LARGE = 10;

/** Graphite catches on the grain, and no hand draws a line in one go. */
function drawSketch(canvas: SkCanvas, sketch: number) {
  const { lines, circles = [] } = SKETCHES[sketch - 1];
  const path = Skia.PathBuilder.Make().addPath(shape(lines, LARGE));
  for (const [x, y, radius] of circles) path.addOval(oval(LARGE * x, LARGE * y, LARGE * radius));
  const outline = path.detach();
  const grains = stroke(mottle(GRAPHITE, [11, 11], 0.5, 3, 2), 5);
  canvas.scale(1 / LARGE, 1 / LARGE);
  for (const [paint, far, seed] of [
    [line(GRAPHITE, 2.8, 0.42), 1, 5],
    [line(GRAPHITE, 2, 0.22), 3, 8],
    [grains, 1, 5],
  ] as const) {
    paint.setPathEffect(Skia.PathEffect.MakeDiscrete(18, far, seed));
    canvas.drawPath(outline, paint);
  }
}

/** A faint drawing to paint on, as wide as that in pixels. */
export const paintSketch = (sketch: number, width: number) =>
  paintImage(Math.round(width), Math.round((width * ROWS) / COLS), (canvas) => {
    canvas.scale(width / 100, width / 100);
    if (sketch > 0 && sketch <= SKETCHES.length) drawSketch(canvas, sketch);
  });
