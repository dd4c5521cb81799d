import { StyleSheet } from 'react-native';
import { T } from '@/kit/controls/T';

/** What a screen reader announces of a game, and nobody sees. */
export function Said({ children }: { children: string }) {
  return (
    <T accessibilityLiveRegion="polite" style={styles.unseen}>
      {children}
    </T>
  );
}

type Says = { play: (pick: (now: { says: string }) => string) => string };

/** The same out of a game's own store, for a screen that does not follow each of its changes. */
export const SaidBy = ({ play }: Says) => <Said>{play(({ says }) => says)}</Said>;

const styles = StyleSheet.create({ unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, overflow: 'hidden' } });
