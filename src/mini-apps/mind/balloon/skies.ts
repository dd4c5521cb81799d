import { Skia } from '@shopify/react-native-skia';
import { rng } from '@/kit/numbers/random';

/** Colours of a sky from the darkest, near the ground and high up; then what stands in it. */
export type SkyPalette = {
  label: string;
  low: [string, string, string];
  high: [string, string, string];
  hills: [string, string];
  grass: string;
  cloud: [string, string];
  cloudAlpha: number;
  sun: string;
  stars: boolean;
  tone: 'dark' | 'light';
};

export type SkyName = 'dawn' | 'day' | 'dusk' | 'night';

export const SKIES: Record<SkyName, SkyPalette> = {
  dawn: {
    label: 'Dawn',
    low: ['#E9B79C', '#F6D3B4', '#FCEBD2'],
    high: ['#6E8FB0', '#B8B4BE', '#EBC6AA'],
    hills: ['#A7B2B4', '#83969A'],
    grass: '#6F8A7E',
    cloud: ['#FFF6EE', '#F0C7B2'],
    cloudAlpha: 0.92,
    sun: '#FFE3B0',
    stars: false,
    tone: 'dark',
  },
  day: {
    label: 'Day',
    low: ['#5FA9EC', '#A3D3F6', '#E2F3FF'],
    high: ['#2F6FC6', '#5E9EE4', '#A9D3F6'],
    hills: ['#94CC8E', '#6DB27A'],
    grass: '#56A06A',
    cloud: ['#FFFFFF', '#D5E6F5'],
    cloudAlpha: 0.95,
    sun: '#FFF4C4',
    stars: false,
    tone: 'dark',
  },
  dusk: {
    label: 'Dusk',
    low: ['#2F4A66', '#B9706A', '#F2B27C'],
    high: ['#101D33', '#28405E', '#8E6A6E'],
    hills: ['#3A4A5A', '#283542'],
    grass: '#1D2832',
    cloud: ['#F6C9AE', '#8A7F8C'],
    cloudAlpha: 0.85,
    sun: '#FFC69A',
    stars: false,
    tone: 'light',
  },
  night: {
    label: 'Night',
    low: ['#0F1A3A', '#22305E', '#3D4B80'],
    high: ['#050918', '#0E1534', '#1E2A55'],
    hills: ['#1C2544', '#131A33'],
    grass: '#0E1428',
    cloud: ['#5A6794', '#2E3961'],
    cloudAlpha: 0.55,
    sun: '#F2F0DA',
    stars: true,
    tone: 'light',
  },
};

export const BALLOONS = ['#E0524A', '#EE875A', '#F0BE48', '#5DBB94', '#4A8FD4', '#2FA39C', '#DD7090'];

/** How far the view can climb, in screen heights. */
export const CLIMB = 2.4;

/** `depth` is the part of the climb that a layer of clouds follows. */
export const LAYERS = [
  { depth: 0.2, count: 9, scale: 0.45 },
  { depth: 0.45, count: 7, scale: 0.75 },
  { depth: 0.9, count: 6, scale: 1.25 },
];

export type Puff = { x: number; y: number; r: number };
/** A cloud's middle and size in pixels; its puffs are circles on the screen. */
export type Cloud = { x: number; y: number; s: number; puffs: Puff[] };

export function clouds(W: number, H: number, layer: number): Cloud[] {
  const { depth, count, scale } = LAYERS[layer];
  const rand = rng(91 + 37 * layer);
  const top = -H * CLIMB * depth - 0.3 * H;
  const bottom = (layer === 2 ? 0.25 : 0.62) * H;
  return Array.from({ length: count }, (_, c) => {
    const y = bottom - ((c + 0.6 * rand()) / count) * (bottom - top);
    const x = (((0.618 * c + 0.3 * rand()) % 1) * 1.3 - 0.15) * W;
    const s = scale * (0.75 + 0.5 * rand()) * Math.min(1.2, W / 390);
    const number = 3 + Math.floor(3 * rand());
    const puffs = Array.from({ length: number }, (__, j) => {
      const t = (j + 0.5) / number;
      const r = (16 + 18 * rand()) * s * (1 - 0.9 * Math.abs(t - 0.5));
      return { x: x + (t - 0.5) * 120 * s, y: y - 6 * s - 0.45 * r, r };
    });
    return { x, y, s, puffs };
  });
}

/** All clouds of a layer as one plain shape. */
export function cloudLayer(W: number, H: number, layer: number) {
  const path = Skia.PathBuilder.Make();
  for (const { x, y, s, puffs } of clouds(W, H, layer)) {
    path.addRRect({ rect: { x: x - 60 * s, y: y - 14 * s, width: 120 * s, height: 30 * s }, rx: 15 * s, ry: 15 * s });
    for (const puff of puffs) path.addCircle(puff.x, puff.y, puff.r);
  }
  return path.detach();
}

/** The bends of a range of hills: where each begins, its highest pull, and where it ends. */
function bends(W: number, H: number, range: number) {
  const base = (range === 0 ? 0.8 : 0.88) * H;
  const rise = range === 0 ? 40 : 22;
  return [0, 1, 2, 3].map((i) => ({
    x0: (i * W) / 4,
    x1: ((i + 1) * W) / 4,
    y0: i === 0 ? base : base + (i % 2 ? -4 : 6),
    pull: base - rise * (0.6 + ((7 * i + 3 * range) % 5) / 6),
    y1: base + (i % 2 ? 6 : -4),
  }));
}

export function hillsPath(W: number, H: number, range: number) {
  const path = Skia.PathBuilder.Make();
  path.moveTo(0, H + 4).lineTo(0, (range === 0 ? 0.8 : 0.88) * H);
  for (const { x0, x1, pull, y1 } of bends(W, H, range)) path.quadTo((x0 + x1) / 2, pull, x1, y1);
  return path
    .lineTo(W, H + 4)
    .close()
    .detach();
}

/** The height of a range of hills at a place across the screen. */
export function ridgeAt(W: number, H: number, range: number, x: number) {
  const { x0, x1, y0, pull, y1 } = bends(W, H, range)[Math.min(3, Math.max(0, Math.floor((4 * x) / W)))];
  const t = (x - x0) / (x1 - x0);
  return (1 - t) * (1 - t) * y0 + 2 * t * (1 - t) * pull + t * t * y1;
}

export type Star = { x: number; y: number; r: number };

export function stars(W: number, H: number): Star[] {
  const rand = rng(7);
  return Array.from({ length: 90 }, () => ({ x: rand() * W, y: -0.3 * CLIMB * H + rand() * 1.42 * H, r: 0.5 + 1.6 * rand() * rand() }));
}

export function starsPath(W: number, H: number) {
  const path = Skia.PathBuilder.Make();
  for (const { x, y, r } of stars(W, H)) path.addCircle(x, y, r);
  return path.detach();
}

/** The outline of a balloon around its middle. */
export function balloonPath(r: number) {
  return Skia.PathBuilder.Make()
    .moveTo(0, -1.05 * r)
    .cubicTo(0.98 * r, -1.05 * r, 1.04 * r, 0.2 * r, 0.1 * r, 0.95 * r)
    .quadTo(0, r, -0.1 * r, 0.95 * r)
    .cubicTo(-1.04 * r, 0.2 * r, -0.98 * r, -1.05 * r, 0, -1.05 * r)
    .close()
    .detach();
}

export function knotPath(r: number) {
  return Skia.PathBuilder.Make()
    .moveTo(-0.07 * r, 1.06 * r)
    .lineTo(0.07 * r, 1.06 * r)
    .lineTo(0.02 * r, 0.96 * r)
    .lineTo(-0.02 * r, 0.96 * r)
    .close()
    .detach();
}
