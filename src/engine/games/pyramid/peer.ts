import type { SkCanvas } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { litBy } from '../../shared/cards/cloth';
import { DROP, PITCH, type Places } from './places';

// Long before the chamber is open, somebody in there pushes a stone aside and looks who is coming.

/** In which row he looks out, the seconds since, and where to. */
export type Peer = { row: number; since: number; look: { x: number; y: number } };

/** From this row on he hears that somebody works there. */
export const HEARS = 5;
/** He waits until what is painted there has begun to move, looks about for so long, and then only follows the hand. */
const WAITS = 2.2;
const LOOKS = 7;

export const newPeer = (row: number): Peer => ({ row, since: row ? LOOKS : 0, look: { x: 0, y: 0.5 } });

/** Where the slit is: in the middle of a row. */
function slitOf({ places, width, height, room }: Places, row: number) {
  'worklet';
  return { x: room / 2, y: places[(row * (row + 1)) / 2].y + height - (DROP * width) / 2 };
}

/** Whether he is still busy. `row` is 0 as long as he hears nothing; `at` is where something is going on. */
export function stepPeer(peer: Peer, places: Places, row: number, at: { x: number; y: number }, dt: number, still: boolean) {
  'worklet';
  if (row !== peer.row) {
    peer.row = row;
    peer.since = still ? LOOKS : -WAITS;
  }
  if (!row) return false;
  peer.since = Math.min(LOOKS, peer.since + dt);
  const { x, y } = slitOf(places, row);
  const far = Math.hypot(at.x - x, at.y - y) || 1;
  const [dx, dy] = [(at.x - x) / far - peer.look.x, (at.y - y) / far - peer.look.y];
  const soon = still ? 1 : Math.min(1, dt * 9);
  peer.look.x += dx * soon;
  peer.look.y += dy * soon;
  return peer.since < LOOKS || Math.hypot(dx, dy) > 0.03;
}

export const newPeerArt = (dark: boolean) => ({
  edge: fill(litBy(dark, '#E0B566')),
  hole: fill('#1C0F0A'),
  white: fill(dark ? '#C9BFAE' : '#FBF4E4'),
  iris: fill(litBy(dark, '#3E8E86')),
  pupil: fill('#1A1216'),
  glint: fill('#FFFFFF', 0.9),
});

export function drawPeer(canvas: SkCanvas, places: Places, { row, since, look }: Peer, art: ReturnType<typeof newPeerArt>) {
  'worklet';
  const open = smoothstep(0, 0.7, since);
  if (!row || open <= 0) return;
  const { x, y } = slitOf(places, row);
  const unit = places.width / 100;
  // Twice he blinks.
  const blink = Math.max(0, 1 - Math.abs(since - 2.4) * 9, 1 - Math.abs(since - 5.1) * 9);
  const lid = smoothstep(0.5, 1.1, since) * (1 - blink);
  const wide = Math.min(104, row * PITCH * 100);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(unit, unit);
  canvas.drawRect({ x: -wide / 2 - 3, y: -25 * open - 3, width: wide + 6, height: 50 * open + 6 }, art.edge);
  canvas.drawRect({ x: -wide / 2, y: -25 * open, width: wide, height: 50 * open }, art.hole);
  if (lid > 0.05)
    for (let side = -1; side <= 1; side += 2) {
      const [ex, high] = [side * 22, 17 * lid];
      canvas.drawOval({ x: ex - 16, y: -high, width: 32, height: 2 * high }, art.white);
      if (lid < 0.6) continue;
      const [px, py] = [ex + 7 * clamp(look.x, -1, 1), 6 * clamp(look.y, -1, 1)];
      canvas.drawCircle(px, py, 9, art.iris);
      canvas.drawCircle(px, py, 5, art.pupil);
      canvas.drawCircle(px - 3, py - 3, 2, art.glint);
    }
  canvas.restore();
}
