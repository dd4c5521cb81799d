/*
 * Paints the snake, awake or asleep, on a Skia canvas. The shaders, the paints and the face
 * picture are made once by newSnakeArt and handed to each draw call as the art. Drawing then goes
 * from the bottom up: shadow, tongue, skin, gloss and last the face, so that the body hides the
 * root of the tongue. A waking snake gets a new mesh for each drawing, while a sleeper keeps the
 * one from its first. The face is drawn in a frame of its own, where one unit is half the body's
 * width and x points ahead.
 */
import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
} from '@shopify/react-native-skia';
import { fill, line, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile, rgb } from '@/kit/canvas/shader';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import { placeOn, RADIUS } from './body';
import { APPLES } from './colours';
import { LIT, snakeMesh } from './mesh';
import { THERE } from './sim';
import type { Drawn, Sleeper, World } from './world';

/** `at.x` is ten times the dye and how far along the stripe it is; `at.y` goes from side to side. */
const SKIN = (skin: string) => `
const half3 skin = ${rgb(skin)};
half4 main(float2 at) {
  float v = abs(at.y);
  float cover = smoothstep(1.045, 0.96, v);
  half3 colour = mix(skin, half3(0.95, 0.97, 0.80), half(0.40 * smoothstep(0.55, 1.0, v)));
  colour = mix(colour, skin * half3(0.66, 0.86, 0.74), half(0.16 * smoothstep(0.30, 0.0, v)));
  float dye = floor(at.x / 10.0 + 0.001);
  if (dye > 0.5) {
    // Bent, like rings seen from above.
    float off = abs(at.x - 10.0 * dye + 0.13 * (1.0 - sqrt(max(1.0 - v * v, 0.0))) - 0.5);
    bool lit = dye > ${LIT}.5;
    if (lit) dye -= ${LIT}.0;
    half3 ink = ${rgb(APPLES[0])};
    ${APPLES.map((apple, i) => (i ? `if (dye > ${i}.5) ink = ${rgb(apple)};` : '')).join('\n    ')}
    if (lit) ink = mix(ink, half3(1.0, 0.98, 0.86), 0.62);
    colour = mix(colour, skin * 0.72, half(0.5 * smoothstep(0.39, 0.31, off)));
    colour = mix(colour, ink, half(smoothstep(0.34, 0.25, off)));
  }
  return half4(colour * half(cover), half(cover));
}`;

/** The same light for every round thing: `n` is which way the surface faces on the screen. */
export const GLOSS = (dark: boolean) => `
const half3 shade = ${rgb(dark ? '#082B30' : '#1F5A4A')};
half4 main(float2 n) {
  float far = length(n);
  float cover = smoothstep(1.045, 0.96, far);
  float up = sqrt(max(1.0 - min(far * far, 1.0), 0.0));
  float light = dot(float3(n, up), normalize(float3(-0.45, -0.62, 0.64)));
  float dark = 0.66 * smoothstep(0.62, -0.62, light) + 0.14 * smoothstep(0.80, 1.0, far);
  // Light that the sand throws back from below right.
  dark -= 0.16 * smoothstep(0.75, 1.0, far) * smoothstep(0.1, 0.9, dot(n, float2(0.6, 0.78)));
  float sheen = 0.30 * smoothstep(0.70, 1.0, light);
  // A window, as on glazed clay.
  float2 w = (n - float2(-0.33, -0.45)) * float2x2(0.94, 0.34, -0.34, 0.94);
  float pane = smoothstep(0.17, 0.10, max(abs(w.x), abs(w.y)));
  float white = clamp(sheen + 0.55 * pane, 0.0, 1.0) * ${dark ? '0.55' : '1.0'};
  float a = clamp(dark, 0.0, 1.0) * (1.0 - white);
  return half4((shade * half(a) + half3(1.0, 0.99, 0.93) * half(white)) * half(cover), half((a + white) * cover));
}`;

/**
 * It is laid over the same vertices as the skin, so `at` means the same here. The dark is fullest
 * up to 0.35 from the middle line and is gone at 1.42, well beyond where the skin ends: at the
 * skin's edge, 1.0, about 0.16 is left of the 0.46. Where `at.x` is below 1 it fades out towards
 * 0. The colour is multiplied by its alpha, as Skia wants it from a shader.
 */
const SHADOW = (shade: string) => `
half4 main(float2 at) {
  float a = 0.46 * smoothstep(1.42, 0.35, abs(at.y)) * min(at.x, 1.0);
  return half4(${rgb(shade)} * half(a), half(a));
}`;

/**
 * What is in its face comes from one picture: each kind of drawing costs the graphics card a program, and the first frame waits for
 * all of them.
 */
const FACE = ['white', 'black', 'spark', 'lash', 'lid'] as const;
/** Half of a dot's room in the picture, and its radius, in pixels. */
const [ROOM, DOT] = [24, 20];
/**
 * In half widths, but for `fine`, which is pixels to the half width: 2.45 by 0.8 becomes 78.4 by
 * 25.6 pixels. The box must hold the fork with half its stroke around it, so 1.62 + 0.085 has to
 * stay below the right edge at 1.75.
 */
const TONGUE = { left: -0.7, top: -0.4, width: 2.45, height: 0.8, fine: 32 };

/**
 * `face` and `tongue.image` are one and the same picture, so they live and end together. `dots`
 * says which part of it belongs to which dot, and `spot` comes from the caller.
 */
export type SnakeArt = Record<'skin' | 'gloss' | 'shadow' | 'line' | 'lick' | 'sticks', SkPaint> & {
  face: SkImage;
  dots: Record<(typeof FACE)[number], SkRect>;
  tongue: Still;
  spot: Still;
  over: SkPaint;
};

/**
 * Five dots stand in a row, each in a square of 48 pixels, and the tongue lies below them: 240 by
 * 73.6 pixels in all. The 4 clear pixels around each dot keep its neighbour's colour out when the
 * picture is drawn smaller and smoothed.
 */
function paintFace(dark: boolean) {
  const inks = {
    white: dark ? '#DCE9E2' : '#FBFBF3',
    black: '#1C2A2B',
    spark: '#FFFFFF',
    lash: '#2B5A48',
    lid: dark ? '#7FB67D' : '#A0D088',
  };
  const { left, top, height, fine } = TONGUE;
  return paintImage(2 * ROOM * FACE.length, 2 * ROOM + height * fine, (canvas) => {
    for (const [n, part] of FACE.entries()) canvas.drawCircle((2 * n + 1) * ROOM, ROOM, DOT, fill(inks[part]));
    // From here on the fork can be drawn in half widths: its box's upper left corner falls on the
    // left end of the row below the dots.
    canvas.translate(0, 2 * ROOM);
    canvas.scale(fine, fine);
    canvas.translate(-left, -top);
    const fork = Skia.PathBuilder.Make().moveTo(-0.6, 0).lineTo(1.2, 0).lineTo(1.62, -0.28).moveTo(1.2, 0).lineTo(1.62, 0.28).detach();
    canvas.drawPath(fork, line('#E5484D', 0.17));
  });
}

/**
 * The colours for dark or light are written into the shader texts and the picture, so a change
 * between the two needs new art.
 */
export function newSnakeArt(dark: boolean, spot: Still): SnakeArt {
  const shaded = (text: string) => {
    const paint = newPaint();
    paint.setShader(compile(text).makeShader([]));
    return paint;
  };
  const face = paintFace(dark);
  const { left, top, width, height, fine } = TONGUE;
  const dotOf = (part: (typeof FACE)[number]) => Skia.XYWHRect(2 * ROOM * FACE.indexOf(part), 0, 2 * ROOM, 2 * ROOM);
  return {
    spot,
    over: unsmoothed(),
    skin: shaded(SKIN(dark ? '#93C98B' : '#B2DE99')),
    gloss: shaded(GLOSS(dark)),
    shadow: shaded(SHADOW(dark ? '#02141A' : '#0F3B3C')),
    line: line('#2B5A48', 0.12),
    lick: line('#E5484D', 3.4),
    sticks: fill('#E5484D'),
    face,
    dots: { white: dotOf('white'), black: dotOf('black'), spark: dotOf('spark'), lash: dotOf('lash'), lid: dotOf('lid') },
    tongue: {
      image: face,
      whole: Skia.XYWHRect(0, 2 * ROOM, width * fine, height * fine),
      place: Skia.XYWHRect(left, top, width, height),
    },
  };
}

/**
 * `wide` and `high` are the radii of the dot as it is seen, in the canvas's units at that moment.
 */
function drawDot(
  canvas: SkCanvas,
  part: (typeof FACE)[number],
  x: number,
  y: number,
  wide: number,
  high: number,
  { face, dots, over }: SnakeArt,
) {
  'worklet';
  // The square in the picture is larger than its dot by 24 / 20, so the target has to grow as
  // much: for a radius of 0.5 it reaches 0.6 to each side.
  const [w, h] = [(wide * ROOM) / DOT, (high * ROOM) / DOT];
  const place = { x: x - w, y: y - h, width: 2 * w, height: 2 * h };
  canvas.drawImageRectOptions(face, dots[part], place, FilterMode.Linear, MipmapMode.Linear, over);
}

/** Where the eyes sit, behind the nose, in half widths. */
const EYES = 1.28;

/**
 * `sleep` goes from 0, wide open, to 1, shut. `gaze` and `light` must already be turned into the
 * head's frame.
 */
function drawEye(
  canvas: SkCanvas,
  side: number,
  sleep: number,
  gaze: { x: number; y: number },
  light: { x: number; y: number },
  art: SnakeArt,
) {
  'worklet';
  const y = side * 0.74;
  if (sleep < 0.92) {
    // The rim is pushed away from the light and the spark towards it, so both tell the same story
    // as the gloss on the body.
    drawDot(canvas, 'lash', -EYES - light.x * 0.06, y - light.y * 0.09, 0.56, 0.56, art);
    drawDot(canvas, 'white', -EYES, y, 0.5, 0.5, art);
    drawDot(canvas, 'black', -EYES + 0.2 * gaze.x, y + 0.2 * gaze.y, 0.27, 0.27, art);
    drawDot(canvas, 'spark', -EYES + 0.2 * gaze.x + light.x * 0.1, y + 0.2 * gaze.y + light.y * 0.1, 0.085, 0.085, art);
  }
  if (sleep > 0.02) {
    // The lid's back edge stays where it is and its front edge moves ahead by twice `shut`. At a
    // sleep of 0.5 that is 0.52, so the lid reaches just to the middle of the eye; at 1 its radius
    // of 0.52 covers the white with its 0.5.
    const shut = 0.52 * Math.min(1, sleep);
    drawDot(canvas, 'lid', -EYES - 0.52 + shut, y, shut, 0.52, art);
    if (sleep > 0.8) canvas.drawArc({ x: -EYES - 0.34, y: y - 0.42, width: 0.68, height: 0.84 }, -65, 130, false, art.line);
  }
}

/** The whole tongue, on its way to an apple and back. */
function drawLick(canvas: SkCanvas, { apple, x, y, t }: NonNullable<World['lick']>, from: { x: number; y: number }, art: SnakeArt) {
  'worklet';
  // Until THERE the tip runs to the place where the apple lay when the tongue came out: at t =
  // 0.18 it is half way. After that it sticks to the apple itself, which the simulation is drawing
  // back to the head.
  const out = Math.min(1, t / THERE);
  const toX = t < THERE ? from.x + (x - from.x) * out : apple.x;
  const toY = t < THERE ? from.y + (y - from.y) * out : apple.y;
  canvas.drawLine(from.x, from.y, toX, toY, art.lick);
  canvas.drawCircle(toX, toY, 3.6, art.sticks);
}

type Mesh = ReturnType<typeof snakeMesh>;

function drawDrawn(
  canvas: SkCanvas,
  { body, sleep, gaze, gape, tongue }: Drawn,
  { skin, gloss }: Mesh,
  art: SnakeArt,
  lick?: World['lick'],
) {
  'worklet';
  canvas.save();
  // Down and to the right, as the light comes from the upper left.
  canvas.translate(0.5 * RADIUS, 0.68 * RADIUS);
  canvas.drawVertices(skin, BlendMode.SrcOver, art.shadow);
  const chin = placeOn(body, 1.3 * RADIUS);
  drawStamp(canvas, art.spot, chin.x, chin.y, 1.25 * RADIUS, art.over);
  const tip = placeOn(body, body.length - 0.5 * RADIUS);
  drawStamp(canvas, art.spot, tip.x, tip.y, 0.62 * RADIUS, art.over);
  canvas.restore();

  const eyes = placeOn(body, RADIUS * EYES);
  // The head's angle comes from two points on the body, 0.68 and 1.88 radii behind the nose. So it
  // follows the bend that is drawn and needs no course, which suits a rolled up sleeper too.
  const ahead = placeOn(body, RADIUS * (EYES - 0.6));
  const behind = placeOn(body, RADIUS * (EYES + 0.6));
  const angle = Math.atan2(ahead.y - behind.y, ahead.x - behind.x);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  // Leaves a save open on the canvas: whoever calls it must restore. The last step moves the
  // origin from between the eyes to the nose, so the eyes lie at x = -EYES.
  const head = () => {
    'worklet';
    canvas.save();
    canvas.translate(eyes.x, eyes.y);
    canvas.rotate((angle * 180) / Math.PI, 0, 0);
    canvas.scale(RADIUS, RADIUS);
    canvas.translate(EYES, 0);
  };
  if (lick) drawLick(canvas, lick, eyes, art);
  else if (tongue > 0.03) {
    head();
    // Only its length is stretched, from the nose on, so the fork slides out without getting
    // thinner from side to side.
    canvas.scale(tongue, 1);
    drawStill(canvas, art.tongue, art.over);
    canvas.restore();
  }
  canvas.drawVertices(skin, BlendMode.SrcOver, art.skin);
  canvas.drawVertices(gloss, BlendMode.SrcOver, art.gloss);

  head();
  // Turned back by the head's angle, so that the eyes look the right way on the screen. With the
  // head pointing down, a gaze to the right, (1, 0), becomes (0, -1).
  const look = { x: gaze.x * cos + gaze.y * sin, y: gaze.y * cos - gaze.x * sin };
  const light = { x: -0.55 * cos - 0.75 * sin, y: -0.75 * cos + 0.55 * sin };
  for (let side = -1; side <= 1; side += 2) {
    drawEye(canvas, side, sleep, look, light, art);
    drawDot(canvas, 'black', -0.3, side * 0.2, 0.055, 0.055, art);
  }
  if (gape > 0.15) drawDot(canvas, 'black', -0.12, 0, 0.14, 0.5 * gape, art);
  canvas.restore();
}

export function drawSnake(canvas: SkCanvas, world: World, art: SnakeArt) {
  'worklet';
  const mesh = snakeMesh(world);
  drawDrawn(canvas, world, mesh, art, world.lick);
  // Meshes hold native memory that the garbage collector hardly notices, and one is made for each
  // drawing. They may go only once everything is drawn.
  mesh.skin.dispose();
  mesh.gloss.dispose();
}

/** Rolled up in its bed, it breathes. Its mesh stays the same. */
export function drawSleeper(canvas: SkCanvas, sleeper: Sleeper, art: SnakeArt) {
  'worklet';
  // Made at the first drawing and kept on the sleeper. A later change to its body or stripes would
  // not show while this mesh is there.
  sleeper.mesh ??= snakeMesh(sleeper);
  const { bed, size, stirred, mesh } = sleeper;
  // One swell in the 1.6 seconds after it stirs, 5% at its widest after 0.8. While `stirred` is
  // below 0 it still waits for its turn and lies still.
  const breath = stirred > 0 && stirred < 1.6 ? 0.05 * Math.sin((stirred / 1.6) * Math.PI) : 0;
  canvas.save();
  canvas.translate(bed.x, bed.y);
  canvas.scale(size * (1 + breath), size * (1 + breath));
  drawDrawn(canvas, sleeper, mesh, art);
  canvas.restore();
}
