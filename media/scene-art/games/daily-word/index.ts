import { type SkCanvas, type SkImage, Skia, type SkRect } from '@shopify/react-native-skia';
import { INLAY } from '@/engine/games/daily-word/colours';
import { ABSENT, RIGHT } from '@/engine/games/daily-word/rules';
import { BOARD, BOARD_SIZE, DETAIL, INLAY_DETAIL, INLAYS_SIZE, placeOf, TILE, TILES_SIZE, WRITING } from '@/engine/games/daily-word/sheet';
import { compile } from '@/kit/canvas/shader';
import type { Colour } from '@/kit/numbers/colour';
import { paintBoard } from '../../shared/wood/board';
import { paintGlyphs } from '../../shared/wood/glyphs';
import { loadGrain } from '../../shared/wood/grain';
import { grainShader } from '../../shared/wood/matter';
import { paintTiles } from '../../shared/wood/tiles';
import { typefaceOf } from '../../typeface';
import { DAY, EVENING } from './colours';

/** Shade on cream and on pale wood is brown, not grey: it is lit by what lies around it. */
const LIT = compile(`
uniform shader picture;
uniform float3 light;
uniform float warmth;

half4 main(float2 at) {
  half4 seen = picture.eval(at);
  if (seen.a == 0.0) return seen;
  half3 colour = seen.rgb / seen.a;
  half depth = half(warmth) * saturate((0.94 - colour.r) / 0.5);
  colour *= mix(half3(1.0), half3(1.14, 0.98, 0.74), depth) * half3(light);
  return half4(saturate(colour) * seen.a, seen.a);
}`);

function lit(picture: SkImage, [red, green, blue]: Colour, warmth: number) {
  const paint = Skia.Paint();
  paint.setShader(LIT.makeShaderWithChildren([red, green, blue, warmth], [grainShader(picture)]));
  return paint;
}

const DAYLIGHT: Colour = [1, 1, 1];

const drawTiles = (lights?: readonly Colour[]) => (canvas: SkCanvas) => {
  const wood = DAY.kinds[ABSENT];
  // Wood twice: laid along the grain it has two looks each time.
  const { picture, tops, flush, fronts } = paintTiles([...DAY.kinds, wood], 0.95 * TILE, TILE, loadGrain(), DETAIL);
  DAY.kinds.forEach((_, kind) => {
    const [first, second, third] = tops[kind];
    // The fourth look of clay is a darker one, and here a darker tile would mean something.
    const sides: SkRect[] =
      kind === ABSENT
        ? [first, flush[kind][0], flush[kind][2], flush[kind + 1][0], flush[kind + 1][2], fronts[kind]]
        : [first, second, third, first, flush[kind][0], fronts[kind]];
    const paint = lit(picture, lights?.[kind] ?? DAYLIGHT, kind === RIGHT ? 0 : 1);
    sides.forEach((from, column) => {
      const to = placeOf(column, kind);
      canvas.save();
      canvas.translate(to.x - from.x, to.y - from.y);
      canvas.drawRect(from, paint);
      canvas.restore();
    });
  });
};

const drawBoard =
  (light = DAYLIGHT) =>
  (canvas: SkCanvas) =>
    canvas.drawPaint(lit(paintBoard(BOARD, DAY.board, loadGrain(), DAY.shadow, DETAIL), light, 0.8));

const drawLetters = (ink: Colour) => (canvas: SkCanvas) => {
  const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ', (text) => ({ text, ink }));
  canvas.drawImage(paintGlyphs(letters, TILE, WRITING * TILE, typefaceOf('Manrope_700Bold'), INLAY_DETAIL), 0, 0);
};

export const pictures = {
  'letter-tiles': { ...TILES_SIZE, quality: 80, draw: drawTiles() },
  'letter-tiles-evening': { ...TILES_SIZE, quality: 80, draw: drawTiles(EVENING.kinds) },
  'letter-board': { ...BOARD_SIZE, quality: 62, draw: drawBoard() },
  'letter-board-evening': { ...BOARD_SIZE, quality: 62, draw: drawBoard(EVENING.board) },
  letters: { ...INLAYS_SIZE, quality: 80, draw: drawLetters(INLAY.light) },
  'letters-evening': { ...INLAYS_SIZE, quality: 80, draw: drawLetters(INLAY.dark) },
};
