import { type RefObject, useState } from 'react';
import type { View } from 'react-native';
import { IconButton } from '@/kit';
import { shareView } from '@/platform/share';

type Target = RefObject<View | null>;

/** Shares a picture of a view that is on screen; false if that failed. */
export const shareKeepsake = (target: Target, dialogTitle = 'Made a little calm in Ombri') => shareView(target, dialogTitle);

export type ShareGlyphProps = { target: Target; message?: string; label?: string };

/** The small button on a picture that shares it. */
export function ShareGlyph({ target, message, label = 'Share' }: ShareGlyphProps) {
  const [busy, setBusy] = useState(false);
  const share = async () => {
    setBusy(true);
    await shareKeepsake(target, message);
    setBusy(false);
  };
  return (
    <IconButton
      icon="export-variant"
      size={36}
      glyph={18}
      color="#FFFFFF"
      bg="rgba(8,10,8,0.42)"
      label={label}
      disabled={busy}
      onPress={share}
    />
  );
}
