import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { space } from '@/kit/look/theme';
import { useFontScale } from '@/platform/fontScale';
import { Offer } from './Offer';

/** Below a board: tools, or words. */
export function Row({ top, height, children }: { top: number; height: number; children: ReactNode }) {
  return (
    <Animated.View entering={fadeIn()} pointerEvents="box-none" style={[styles.row, { top, height }]}>
      {children}
    </Animated.View>
  );
}

/** The size of words in a row: larger, their last line would fall out of it. */
export const useRowText = () => Math.min(13, 16 / useFontScale());

type HintProps = {
  say: string;
  ink: string;
  /** Of the button that follows it. */
  label?: string;
  variant?: 'primary' | 'secondary';
  onPress: () => void;
};

/** What a hint says in the place of the tools, and a button that follows it. */
export function Hint({ say, ink, label, variant = 'secondary', onPress }: HintProps) {
  const size = useRowText();
  return (
    <Animated.View key={say} entering={fadeIn()} style={styles.hint}>
      <T variant="label" size={size} color={ink} accessibilityLiveRegion="polite" style={styles.say}>
        {say}
      </T>
      {label && <Button size="sm" variant={variant} label={label} onPress={onPress} />}
    </Animated.View>
  );
}

type OffersProps<Kind extends string> = {
  title: string;
  visible: boolean;
  onClose: () => void;
  kinds: readonly Kind[];
  words: Record<Kind, { name: string; about: string }>;
  stateOf: (kind: Kind) => string;
  onChoose: (kind: Kind) => void;
  /** What else is offered, below them. */
  children?: ReactNode;
};

/** A sheet with the other kinds of a puzzle. */
export function Offers<Kind extends string>({ title, visible, onClose, kinds, words, stateOf, onChoose, children }: OffersProps<Kind>) {
  return (
    <Sheet visible={visible} onClose={onClose} title={title}>
      {kinds.map((kind) => (
        <Offer
          key={kind}
          {...words[kind]}
          state={stateOf(kind)}
          onPress={() => {
            onClose();
            onChoose(kind);
          }}
        />
      ))}
      {children}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
  },
  hint: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.md, paddingHorizontal: space.sm, maxWidth: 480 },
  say: { flex: 1 },
});
