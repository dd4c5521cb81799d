import type { SkCanvas } from '@shopify/react-native-skia';
import type { ThemeId } from '@/mini-apps/mind/affirmations/cards';
import { paintCard } from './card';
import { SUBJECTS } from './subjects';
import { CARD } from './watercolour';

const WIDTH = 600;

/** A painting for every card that comes with the app, and some for the user's own. */
export const pictures = Object.fromEntries(
  (Object.keys(SUBJECTS) as ThemeId[]).flatMap((theme) =>
    SUBJECTS[theme].map((subject, i) => {
      const id = `${theme}-${i}`;
      const draw = (canvas: SkCanvas) => paintCard(canvas, WIDTH, id, theme, subject);
      return [`affirmation-${id}`, { width: WIDTH, height: Math.round((WIDTH * CARD.height) / CARD.width), quality: 65, draw }];
    }),
  ),
);
