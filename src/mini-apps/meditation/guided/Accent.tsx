import { type ReactNode, useMemo } from 'react';
import { SkinContext, useTheme } from '@/kit';
import { contrast, parseColor, WHITE } from '@/kit/numbers/colour';

const DARK_INK = '#1C1206';

/** Gives the controls inside it a practice's own colour, and words on it that can be read. */
export function Accent({ color, children }: { color: string; children: ReactNode }) {
  const theme = useTheme();
  const own = useMemo(() => {
    const readable = contrast(parseColor(color) ?? WHITE, WHITE) >= 3;
    return { ...theme, accent: color, onAccent: readable ? '#FFFFFF' : DARK_INK };
  }, [theme, color]);
  return <SkinContext value={own}>{children}</SkinContext>;
}
