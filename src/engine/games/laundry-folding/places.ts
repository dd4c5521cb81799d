import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';

export type Spot = { x: number; y: number };

export type Places = {
  width: number;
  height: number;
  /** Where the wall ends and the table begins. */
  edge: number;
  /** The foot of the pile, and how high it may be. */
  pile: Spot & { high: number };
  basket: Spot;
  /** The middle of the piece that is folded, and how large a point of cloth is there. */
  cloth: Spot & { scale: number };
  /** How large things at the back of the table are. */
  back: number;
};

/** Pile and basket stand at the back, the cloth lies in front, under the hands. */
export function placesIn({ width, height }: PlayArea, { top, bottom }: Pick<OpenGame, 'top' | 'bottom'>): Places {
  const [high, low] = [height * top, height * (1 - bottom)];
  const room = low - high;
  const foot = high + 0.36 * room;
  const back = Math.min(1.5, Math.max(0.6, width / 400), room / 620);
  const scale = Math.min((width - 44) / 262, (low - foot - 66) / 316, 1.35);
  return {
    width,
    height,
    edge: foot - 66 * back,
    pile: { x: width * 0.33, y: foot, high: foot - high - 6 },
    basket: { x: width * 0.82, y: foot + 6 },
    cloth: { x: width / 2, y: foot + 24 + (low - foot - 58) / 2, scale },
    back,
  };
}
