import { clamp } from '@/kit';
import type { PlayArea } from '@/kit/frame/area';
import { bottomRoom } from '@/kit/frame/insets';

/** Where a scene's figure stands: its radius, and its place and scale in a session and in the intro. */
export type SceneLayout = { R: number; cyRun: number; cyIntro: number; scaleIntro: number };

/** Where the coach's words end, above the controls. */
export const coachBottom = (inset: number) => 84 + bottomRoom(inset);
export const coachHeight = (big: boolean) => (big ? 200 : 132);

type Room = { area: PlayArea; inset: number; big: boolean; panelHeight: number };

export function sceneLayout({ area: { width, height }, inset, big, panelHeight }: Room): SceneLayout {
  const free = height - coachBottom(inset) - coachHeight(big);
  const R = clamp(Math.min(0.36 * width, (free - 56) / 2.36), 56, 230);
  const abovePanel = Math.max(140, height - panelHeight);
  return {
    R,
    cyRun: Math.max(56 + R, (56 + free) / 2),
    cyIntro: abovePanel / 2 + 6,
    scaleIntro: clamp((abovePanel - 24) / (2.5 * R), 0.3, 1),
  };
}
