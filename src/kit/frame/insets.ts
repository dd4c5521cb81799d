import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { layout } from '../look/theme';

export const TAB_BAR_H = 49;
export const ACCESSORY_H = 56;
export const ACCESSORY_GAP = 8;

/** Of a mini-app's frame, without figures under its title. */
export const HEADER_H = 52;
const BOTTOM_PAD = 24;

export const useTopPad = () => useSafeAreaInsets().top + layout.titleTop;

/** Below the last item of a tab screen. */
export const useBottomPad = () => BOTTOM_PAD;

/** The tab bar takes its own room, so tab screens need none for it. */
export const useTabInset = () => 0;

/** Below the last item of a screen outside the tabs. */
export const useScreenBottomPad = () => useSafeAreaInsets().bottom + BOTTOM_PAD;

/** How far a mini-app's art can reach up behind the header (`reachesUp` of its `Shell`), above the play area. */
export const useHeadroom = () => useSafeAreaInsets().top + HEADER_H;

/** What is left below the lowest buttons of a mini-app, also on phones without a gesture bar. */
export const bottomRoom = (inset: number) => Math.max(inset, 12);
