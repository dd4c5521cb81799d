import { alpha } from '@/kit/numbers/colour';
import { useFontScale } from '@/platform/fontScale';

/** The screen looks the same in every theme: somebody in distress shall find it as it was. */
export const NIGHT = ['#0E2A31', '#11283A', '#142235'];
export const INK = '#EEF4F7';
export const DIM = 'rgba(238,244,247,0.7)';
export const ACCENT = '#9FE3D6';
export const SURFACE = 'rgba(255,255,255,0.08)';
export const LINE = 'rgba(255,255,255,0.14)';

export const tint = (opacity: number) => alpha(ACCENT, opacity);

/** Very large letters need the room of the pictures. */
export const useRoomForPictures = () => useFontScale() < 1.6;
