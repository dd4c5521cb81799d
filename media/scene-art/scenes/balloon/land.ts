import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, type Point, type Stop } from '@/kit/canvas/brush';
import { hex, mix } from '@/kit/numbers/colour';
import { type Rand, randRange, rng } from '@/kit/numbers/random';
import { hillsPath, ridgeAt, type SkyPalette } from '@/mini-apps/mind/balloon/skies';

const between = (from: string, to: string, part: number) => hex(mix(channels(from), channels(to), part));
/** An oval of light or shade that melts into the land. */
function spot(canvas: SkCanvas, [x, y]: Point, [rx, ry]: Point, stops: readonly Stop[], blend?: BlendMode) {
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(rx, ry);
  canvas.drawCircle(0, 0, 1, around([0, 0], 1, stops, blend));
  canvas.restore();
}

const box = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

/** Two ranges of hills and the grass from which a balloon leaves, painted once. */
export function paintLand(canvas: SkCanvas, W: number, H: number, sky: SkyPalette, sunX: number) {
  const rand = rng(19);
  const dim = sky.tone === 'light';
  const haze = sky.low[2];
  const light = sky.stars ? between(sky.cloud[0], '#FFFFFF', 0.1) : between(sky.sun, sky.hills[0], dim ? 0.45 : 0.3);

  // Mist takes the colour of the clouds, which is the colour of the light.
  const mist = dim ? between(sky.hills[0], sky.low[sky.stars ? 2 : 1], 0.55) : between(sky.cloud[0], haze, 0.5);
  paintMountains(canvas, W, H, sky, mist, rand);
  paintRange(canvas, W, H, 0, between(sky.hills[0], mist, dim ? 0.16 : 0.26), between(sky.hills[0], mist, dim ? 0.1 : 0.06), light, dim);
  paintFields(canvas, W, H, 0, sky, rand);
  paintTrees(canvas, W, H, 0, between(sky.hills[0], sky.hills[1], 0.75), light, rand, W * 0.26, 2.2, 5.4);
  // Mist lies in the valley.
  canvas.drawRect(
    box(0, 0.77 * H, W, 0.14 * H),
    across(
      [0, 0.77 * H],
      [0, 0.9 * H],
      [
        [0, mist, 0],
        [0.62, mist, dim ? 0.34 : 0.56],
        [1, mist, dim ? 0.16 : 0.3],
      ],
    ),
  );
  paintVillage(canvas, W, H, sky, rand);
  paintRange(canvas, W, H, 1, between(sky.hills[1], light, dim ? 0.1 : 0.2), sky.hills[1], light, dim);
  paintFields(canvas, W, H, 1, sky, rand);
  paintTrees(canvas, W, H, 1, between(sky.hills[1], sky.grass, 0.8), light, rand, W * 0.13, 5, 12);
  paintMeadow(canvas, W, H, sky, light, rand, sunX);
  // The sun behind it bleeds into the land.
  const glow = sky.stars ? 0.1 : dim ? 0.3 : 0.36;
  spot(
    canvas,
    [sunX, 0.76 * H],
    [0.85 * W, 0.2 * H],
    [
      [0, sky.sun, glow],
      [0.5, sky.sun, 0.36 * glow],
      [1, sky.sun, 0],
    ],
    BlendMode.SrcATop, // on the land, not beside it
  );
}

/** Far mountains, no more than a breath darker than the sky. */
function paintMountains(canvas: SkCanvas, W: number, H: number, sky: SkyPalette, mist: string, rand: Rand) {
  const air = between(sky.low[1], sky.low[2], 0.6);
  const dim = sky.tone === 'light';
  for (const [lift, part] of [
    [0.058, dim ? 0.3 : 0.22],
    [0.03, dim ? 0.52 : 0.42],
  ]) {
    const path = Skia.PathBuilder.Make().moveTo(-2, 0.83 * H);
    const phase = 6 * rand();
    for (let x = -2; x <= W + 4; x += 3) {
      const u = x / W;
      const peak =
        Math.abs(Math.sin(3.1 * u + phase)) * 0.62 +
        0.3 * Math.abs(Math.sin(7.3 * u + 2 * phase)) +
        0.1 * Math.abs(Math.sin(19 * u + phase)) +
        0.045 * Math.sin(47 * u);
      path.lineTo(x, (0.79 - lift * (0.35 + peak)) * H);
    }
    const range = path
      .lineTo(W + 4, 0.83 * H)
      .close()
      .detach();
    canvas.drawPath(
      range,
      across(
        [0, (0.78 - 1.3 * lift) * H],
        [0, 0.805 * H],
        [
          [0, between(air, sky.hills[0], part)],
          [1, between(air, mist, 0.5)],
        ],
      ),
    );
  }
}

function paintRange(canvas: SkCanvas, W: number, H: number, range: number, top: string, body: string, light: string, dim: boolean) {
  const base = (range === 0 ? 0.8 : 0.88) * H;
  const path = hillsPath(W, H, range);
  canvas.drawPath(
    path,
    across(
      [0, base - 34],
      [0, base + 0.09 * H],
      [
        [0, top],
        [0.5, body],
        [1, body],
      ],
    ),
  );
  // Each hill is round: light on its brow, shade in the fold beside the next one.
  const fold = between(body, '#0A1420', 0.5);
  inside(canvas, path, () => {
    for (let i = 0; i <= 4; i++) {
      const x = (i * W) / 4;
      spot(
        canvas,
        [x, base + 10],
        [0.085 * W, 0.05 * H],
        [
          [0, fold, dim ? 0.34 : 0.26],
          [1, fold, 0],
        ],
      );
      if (i === 4) continue;
      const crown = x + 0.14 * W;
      spot(
        canvas,
        [crown, ridgeAt(W, H, range, crown) + 4],
        [0.12 * W, 0.026 * H],
        [
          [0, light, dim ? 0.14 : 0.3],
          [1, light, 0],
        ],
      );
    }
  });
}

/** Meadows and their hedges follow the hills, drawn flat by the distance. */
function paintFields(canvas: SkCanvas, W: number, H: number, range: number, sky: SkyPalette, rand: Rand) {
  const dark = between(sky.hills[range], sky.grass, 0.8);
  const strong = sky.tone === 'light' ? 0.32 : 0.42;
  for (let i = 0; i < 22; i++) {
    const x = rand() * W;
    const wide = randRange(rand, 0.05, 0.17) * W;
    const y = ridgeAt(W, H, range, x) + randRange(rand, 7, range === 0 ? 46 : 30);
    const bend = randRange(rand, -3, 3);
    const hedge = Skia.PathBuilder.Make()
      .moveTo(x, y)
      .quadTo(x + wide / 2, y - 3 + bend, x + wide, y + bend * 1.6)
      .detach();
    canvas.drawPath(hedge, line(dark, range === 0 ? 0.8 : 1.3, strong * randRange(rand, 0.4, 1)));
  }
}

/** Trees stand together in small woods along a ridge. */
function paintTrees(
  canvas: SkCanvas,
  W: number,
  H: number,
  range: number,
  colour: string,
  light: string,
  rand: Rand,
  count: number,
  low: number,
  high: number,
) {
  const lit = fill(between(colour, light, 0.24));
  for (let i = 0; i < count; i++) {
    const wood = (i % 5) * 0.22 + 0.06;
    const x = (wood + (rand() + rand() - 1) * 0.1) * W;
    const tall = randRange(rand, low, high) * (0.7 + 0.5 * Math.abs(Math.sin(wood * 9)));
    const y = ridgeAt(W, H, range, x) + randRange(rand, 0.5, range === 0 ? 7 : 9);
    const leaves = fill(between(colour, light, 0.16 * rand()));
    if ((i * 7) % 5 < 2) {
      const fir = Skia.PathBuilder.Make()
        .moveTo(x, y - 1.5 * tall)
        .quadTo(x + 0.14 * tall, y - 0.5 * tall, x + 0.36 * tall, y)
        .lineTo(x - 0.36 * tall, y)
        .quadTo(x - 0.14 * tall, y - 0.5 * tall, x, y - 1.5 * tall)
        .close()
        .detach();
      canvas.drawPath(fir, leaves);
      continue;
    }
    canvas.drawRect(box(x - 0.045 * tall, y - 0.4 * tall, 0.09 * tall, 0.45 * tall), leaves);
    for (let j = 0; j < 11; j++) {
      const turn = j * 2.4 + x;
      const out = 0.1 * Math.sqrt(j) * tall;
      const up = Math.sin(turn) * out;
      // Leaves near the top stand in the light.
      const tone = up < -0.05 * tall ? lit : leaves;
      canvas.drawCircle(x + Math.cos(turn) * out, y - 0.66 * tall + 0.9 * up, randRange(rand, 0.13, 0.24) * tall, j < 5 ? leaves : tone);
    }
  }
}

/** A few houses in the valley. In the evening somebody is at home. */
function paintVillage(canvas: SkCanvas, W: number, H: number, sky: SkyPalette, rand: Rand) {
  const dim = sky.tone === 'light';
  const wall = fill(dim ? between(sky.hills[0], sky.hills[1], 0.7) : between('#FFFBF2', sky.hills[0], 0.2));
  const side = fill(dim ? between(sky.hills[1], sky.hills[0], 0.2) : between('#E4D8C8', sky.hills[0], 0.3));
  const roof = fill(dim ? sky.hills[1] : between('#C98468', sky.hills[0], 0.3));
  const spots = [0.17, 0.2, 0.235, 0.585, 0.615, 0.645, 0.69];
  spots.forEach((at, i) => {
    const size = randRange(rand, 3.4, 4.8) * Math.min(1.2, W / 390);
    const x = at * W;
    const y = ridgeAt(W, H, 1, x + size) + randRange(rand, -1.5, 1);
    canvas.drawRect(box(x, y - size, 1.7 * size, 1.6 * size), wall);
    canvas.drawRect(box(x + 1.7 * size, y - size, 0.8 * size, 1.6 * size), side);
    const top = Skia.PathBuilder.Make()
      .moveTo(x - 0.2 * size, y - size)
      .lineTo(x + 0.3 * size, y - 1.8 * size)
      .lineTo(x + 2 * size, y - 1.8 * size)
      .lineTo(x + 2.7 * size, y - size)
      .close()
      .detach();
    canvas.drawPath(top, roof);
    if (!dim || i % 3 === 2) return;
    const [windowX, windowY] = [x + 0.85 * size, y - 0.35 * size];
    canvas.drawCircle(
      windowX,
      windowY,
      2.6 * size,
      around([windowX, windowY], 2.6 * size, [
        [0, '#FFC36E', 0.5],
        [0.3, '#FFB257', 0.16],
        [1, '#FFB257', 0],
      ]),
    );
    canvas.drawRect(box(windowX - 0.45 * size, windowY - 0.3 * size, 0.35 * size, 0.55 * size), fill('#FFDF9E'));
    canvas.drawRect(box(windowX + 0.1 * size, windowY - 0.3 * size, 0.35 * size, 0.55 * size), fill('#FFD083'));
  });
}

/** The grass at our feet, blade by blade. */
function paintMeadow(canvas: SkCanvas, W: number, H: number, sky: SkyPalette, light: string, rand: Rand, sunX: number) {
  const dim = sky.tone === 'light';
  const edge = (x: number) => (0.945 - 0.018 * Math.sin((Math.PI * x) / W + 0.3) - 0.004 * Math.sin((9 * x) / W)) * H;
  const ground = Skia.PathBuilder.Make().moveTo(0, H + 4);
  for (let x = 0; x <= W + 4; x += 6) ground.lineTo(x, edge(x));
  const deep = between(sky.grass, '#0B1A1C', dim ? 0.3 : 0.42);
  canvas.drawPath(
    ground
      .lineTo(W + 4, H + 4)
      .close()
      .detach(),
    across(
      [0, 0.925 * H],
      [0, H],
      [
        [0, between(sky.grass, light, dim ? 0.1 : 0.26)],
        [0.4, sky.grass],
        [1, deep],
      ],
    ),
  );
  const greens = [
    deep,
    sky.grass,
    between(sky.grass, deep, 0.5),
    between(sky.grass, light, dim ? 0.2 : 0.3),
    between(sky.grass, light, dim ? 0.36 : 0.5),
  ];
  const paints = greens.map((green) => line(green, 1, 0.9));
  const count = W * 4.2;
  for (let i = 0; i < count; i++) {
    const near = i / count; // far blades first
    const x = rand() * W;
    const y = edge(x) + 1 + near * near * 0.075 * H;
    const tall = (3 + 15 * near) * randRange(rand, 0.55, 1.25);
    const lean = randRange(rand, -0.34, 0.4) * tall;
    const inSun = Math.abs(x - sunX) < 0.3 * W ? 1 : 0;
    const paint = paints[Math.min(4, Math.floor(rand() * (3 + inSun + (1 - near))))];
    paint.setStrokeWidth(0.5 + 0.8 * near);
    const blade = Skia.PathBuilder.Make()
      .moveTo(x, y)
      .quadTo(x + 0.1 * lean, y - 0.6 * tall, x + lean, y - tall)
      .detach();
    canvas.drawPath(blade, paint);
  }
  const blooms = dim ? [light, sky.cloud[0]] : ['#FFFDF4', '#FFE9A8', '#F7C6CC'];
  for (let i = 0; i < 34; i++) {
    const near = rand();
    const x = rand() * W;
    const y = edge(x) + near * 0.05 * H - 2;
    const size = 0.8 + 1.3 * near;
    const bloom = fill(blooms[i % blooms.length], dim ? 0.35 : 0.9);
    for (let j = 0; j < 5; j++)
      canvas.drawCircle(x + Math.cos(j * 1.257) * size * 0.8, y + Math.sin(j * 1.257) * size * 0.55, size * 0.62, bloom);
    canvas.drawCircle(x, y, size * 0.45, fill(dim ? light : '#E9B23C', dim ? 0.5 : 0.95));
  }
  // Deep in the grass it is dark, and words can be read there.
  const shade = across(
    [0, 0.935 * H],
    [0, H],
    [
      [0, deep, 0],
      [0.5, between(deep, '#0B1A1C', 0.35), 0.62],
      [1, between(deep, '#0B1A1C', 0.5), 0.8],
    ],
  );
  canvas.drawRect(box(0, 0.935 * H, W, 0.07 * H), shade);
}
