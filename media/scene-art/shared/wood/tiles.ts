import { BlurStyle, ClipOp, FilterMode, MipmapMode, PaintStyle, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { LOOKS } from '@/engine/shared/cells/art';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { grainShader, type Matter, surface } from './matter';
import { LIT } from './shaders';

/** Light on a tile is soft and dear: it is painted with fewer pixels than the tile. */
const FILM_DETAIL = 0.6;
/** Around a tile in its picture, in points. */
const PAD = 2;

/** Wood is cut and sanded, clay is pressed by thumbs. */
const SHAPES = {
  wood: { round: 0.15, bevel: 0.085, dome: 0.02, gloss: 0.16, dents: 0 },
  clay: { round: 0.24, bevel: 0.24, dome: 0.13, gloss: 0.3, dents: 1 },
};

const TOP = compile(`${LIT}
uniform shader grain;
uniform float side;
uniform float round_;
uniform float bevel;
uniform float dome;
uniform float gloss;
uniform float dents;
uniform float look;
uniform float pixels;

float tile(float2 p) { return box(p, float2(0.5 * side), round_ * side); }
float dent(float2 q) { return grain.eval(q * (110.0 / side) + look * 217.0).b; }

half4 main(float2 at) {
  float2 p = at / pixels - 0.5 * side - ${PAD}.0;
  float edge = tile(p);
  float cover = saturate(0.5 - edge * pixels);
  if (cover <= 0.0) return half4(0.0);
  float2 away = 2.0 * (float2(tile(p + float2(0.5, 0.0)), tile(p + float2(0.0, 0.5))) - edge);
  float bend = saturate(1.0 + edge / (bevel * side));
  bend *= bend;
  float2 lean = away * bend * 0.92 + dome * p / side * 2.0;
  float step_ = 0.035 * side;
  lean -= dents * 0.32 * (float2(dent(p + float2(step_, 0.0)), dent(p + float2(0.0, step_))) - dent(p));
  float3 n = normalize(float3(lean, 1.0));
  float lit = dot(n, LIGHT) / LIGHT.z - 1.0;
  float shine = pow(saturate(dot(n, normalize(LIGHT + float3(0.0, 0.0, 1.0)))), 36.0);
  float rest = pow(normalize(LIGHT + float3(0.0, 0.0, 1.0)).z, 36.0);
  float light = (lit > 0.0 ? 0.55 : 0.62) * lit + gloss * (shine - rest);
  return film(light, cover);
}`);

const LAMPLIGHT: Colour = [255, 214, 150];

/** No two pieces come from the same log, or from the same batch. */
const tinted = ({ of, pale, deep }: Matter, look: number): Matter => {
  const towards = [LAMPLIGHT, deep, pale, BLACK][look % 4];
  return { of, pale: mix(pale, towards, 0.06), deep: mix(deep, towards, 0.06) };
};

/** Clay that is flush with the board is rubbed down to a quieter brick. */
const worn = (matter: Matter): Matter =>
  matter.of === 'wood' ? matter : { of: 'clay', pale: mix(matter.pale, BRICK, 0.24), deep: mix(matter.deep, BRICK, 0.3) };
const BRICK: Colour = [134, 74, 54];

/** In the shade a colour is richer, not greyer. */
const shaded = ({ of, pale, deep }: Matter): Matter => {
  const shade = ([red, green, blue]: Colour): Colour => [dim(red), dim(green), dim(blue)];
  return { of, pale: shade(pale), deep: shade(deep) };
};
const dim = (channel: number) => 0.74 * 255 * (channel / 255) ** 1.45;

/** Pictures of tiles, one row for each kind, and where in it lies what: the tops in several looks, the same sunk flush, the front below. */
export function paintTiles(kinds: readonly Matter[], side: number, cell: number, grain: SkImage, pixelRatio: number) {
  const size = Math.ceil((cell + 2 * PAD) * pixelRatio);
  const coarse = FILM_DETAIL * pixelRatio;
  const filmSize = Math.ceil((cell + 2 * PAD) * coarse);
  const at = (column: number, row: number) => Skia.XYWHRect(column * size, row * size, size, size);
  const films = new Map(
    (['wood', 'clay'] as const)
      .filter((of) => kinds.some((kind) => kind.of === of))
      .map((of) => {
        const { round, bevel, dome, gloss, dents } = SHAPES[of];
        const looks = dents ? LOOKS : 1;
        const picture = paintImage(filmSize * looks, filmSize, (canvas) => {
          const paint = Skia.Paint();
          for (let look = 0; look < looks; look++) {
            paint.setShader(TOP.makeShaderWithChildren([side, round, bevel, dome, gloss, dents, look, coarse], [grainShader(grain)]));
            canvas.save();
            canvas.translate(look * filmSize, 0);
            canvas.drawRect(Skia.XYWHRect(0, 0, filmSize, filmSize), paint);
            canvas.restore();
          }
        });
        return [of, { picture, looks }];
      }),
  );

  const picture = paintImage(size * (2 * LOOKS + 1), size * kinds.length, (canvas) => {
    const over = Skia.Paint();
    const shade = Skia.Paint();
    shade.setAntiAlias(true);
    const seam = Skia.Paint();
    seam.setAntiAlias(true);
    seam.setStyle(PaintStyle.Stroke);
    seam.setStrokeWidth(1.5);
    seam.setColor(Float32Array.of(0.12, 0.04, 0.05, 0.5));
    seam.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.5, true));
    kinds.forEach((kind, row) => {
      const { round } = SHAPES[kind.of];
      const form = (width: number, inset = 0) => {
        const corner = round * side - inset;
        return Skia.RRectXY(Skia.XYWHRect(PAD + inset, PAD + inset, width - 2 * inset, width - 2 * inset), corner, corner);
      };
      const place = (column: number, paint: () => void) => {
        canvas.save();
        canvas.translate(column * size, row * size);
        canvas.scale(pixelRatio, pixelRatio);
        paint();
        canvas.restore();
      };
      for (let look = 0; look < LOOKS; look++) {
        // Every other tile was laid across the grain, as in a parquet floor.
        const cut = { x: 47 * look + 31 * row, y: 83 * look + 59 * row, turn: look % 2 ? 90 : 0 };
        const film = films.get(kind.of);
        place(look, () => {
          canvas.drawRRect(form(side), surface(tinted(kind, look), grain, cut));
          if (!film) return;
          const from = Skia.XYWHRect((look % film.looks) * filmSize, 0, filmSize, filmSize);
          const onto = Skia.XYWHRect(0, 0, filmSize / coarse, filmSize / coarse);
          canvas.drawImageRectOptions(film.picture, from, onto, FilterMode.Linear, MipmapMode.None, over);
        });
        place(LOOKS + look, () => {
          const inlay = Skia.RRectXY(Skia.XYWHRect(PAD, PAD, cell, cell), 0.13 * cell, 0.13 * cell);
          canvas.drawRRect(inlay, surface(worn(tinted(kind, look)), grain, cut));
          canvas.clipRRect(inlay, ClipOp.Intersect, true);
          canvas.drawRRect(inlay, seam);
        });
      }
      place(2 * LOOKS, () => {
        canvas.drawRRect(form(side), surface(shaded(kind), grain, { x: 20, y: 40 * row }));
        const dark = [0, 0.16, 0.4].map((part) => Float32Array.of(0.1, 0.03, 0.04, part));
        const end = { x: PAD + 0.2 * side, y: PAD + side };
        shade.setShader(Skia.Shader.MakeLinearGradient({ x: PAD, y: PAD + 0.7 * side }, end, dark, [0, 0.6, 1], TileMode.Clamp));
        canvas.drawRRect(form(side), shade);
      });
    });
  });
  for (const { picture: film } of films.values()) film.dispose();

  const row = (first: number) => kinds.map((_, kind) => Array.from({ length: LOOKS }, (_none, look) => at(first + look, kind)));
  return { picture, tops: row(0), flush: row(LOOKS), fronts: kinds.map((_, kind) => at(2 * LOOKS, kind)) };
}
