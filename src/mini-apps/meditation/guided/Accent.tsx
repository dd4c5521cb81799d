import { type ReactNode, useMemo } from 'react';
import { SkinContext, useTheme } from '@/kit';
import { contrast, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';

const DARK_INK = '#120B04';

/** Gives the controls inside it a practice's own colour, and words that can be read on it and on the landscape. */
export function Accent({ color, children }: { color: string; children: ReactNode }) {
  const theme = useTheme();
  const own = useMemo(() => {
    const readable = contrast(parseColor(color) ?? WHITE, WHITE) >= 4.5;
    return { ...theme, accent: color, fill: color, onAccent: readable ? '#FFFFFF' : DARK_INK, textDim: firmer(theme.textDim, theme.text) };
  }, [theme, color]);
  return <SkinContext value={own}>{children}</SkinContext>;
}

/** Quiet words are chosen for a plain ground: on hills and bright horizons they would fade away. */
function firmer(quiet: string, text: string) {
  const [from, to] = [parseColor(quiet), parseColor(text)];
  return from && to ? hex(mix(from, to, 0.55)) : quiet;
}
