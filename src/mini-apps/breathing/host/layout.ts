import type { SharedValue } from 'react-native-reanimated';
import { clamp } from '@/kit';
import type { PlayArea } from '@/kit/frame/area';
import { bottomRoom } from '@/kit/frame/insets';

/** The middle of a scene's figure, and how large it is shown. */
export type FigurePlace = { y: number; scale: number };

/** Where a scene's figure stands: its radius, and its place in a session and in the intro, where a panel grows below it. */
export type SceneLayout = {
  radius: number;
  runY: number;
  intro: SharedValue<FigurePlace>;
  /** Where the coach's words begin in a session. */
  wordsTop: number;
};

/** Where the coach's words end, above the controls. */
export const coachBottom = (inset: number) => 84 + bottomRoom(inset);

/** The room of each of the coach's lines, kept also while there is nothing to say: what moves draws the eye. */
export type CoachLines = { word: number; cue: number; count: number; gap: number };

/** These words are large as they are: they need not grow as far as others. */
const LARGEST = { word: 1.3, cue: 1.6 };

export function coachLines(big: boolean, fontScale: number): CoachLines {
  const [word, cue, count, gap] = big ? [52, 26, 66, 8] : [40, 22, 46, 6];
  const grown = Math.min(fontScale, LARGEST.word);
  const cueLines = fontScale > 1.15 ? 3 : 2;
  return { word: word * grown, cue: cueLines * cue * Math.min(fontScale, LARGEST.cue), count: count * grown, gap };
}

/** By how much the phone may enlarge them, as a share of what it would. */
export const coachShare = (fontScale: number) => ({
  word: Math.min(1, LARGEST.word / fontScale),
  cue: Math.min(1, LARGEST.cue / fontScale),
});

/** With a little air above the controls. */
export const coachHeight = ({ word, cue, count, gap }: CoachLines) => word + gap + cue + count + 12;

type Room = { area: PlayArea; inset: number; lines: CoachLines };

export function sceneLayout({ area: { width, height }, inset, lines }: Room): Omit<SceneLayout, 'intro'> {
  const free = height - coachBottom(inset) - coachHeight(lines);
  const radius = clamp(Math.min(0.36 * width, (free - 56) / 2.36), 56, 230);
  return { radius, runY: Math.max(56 + radius, (56 + free) / 2), wordsTop: free };
}

/** The figure's place above the panel of the intro. */
export function introPlace(radius: number, height: number, panelHeight: number): FigurePlace {
  'worklet';
  const above = Math.max(140, height - panelHeight);
  return { y: above / 2 + 6, scale: Math.min(1, Math.max(0.3, (above - 24) / (2.5 * radius))) };
}
