import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { TOOLS } from '../cells/layout';
import { Hint, Row, useRowText } from './Row';
import { Tool } from './Tool';
import { useNoticed } from './useNoticed';

/** A sentence, and a button that answers it. */
export type Answered = { say: string; label: string; onPress: () => void };

type BelowProps = {
  top: number;
  ink: string;
  /** What a hint says now. */
  hint?: Answered;
  /** After an ending that stands: the one way on. */
  next?: Answered;
  say?: string;
  /** Asks for a hint. Without it there is none yet. */
  onHint?: () => void;
};

/** The row below a game that is looked for and not moved, such as one with words: what a hint says, else the way on, else a line and a tool. */
export function Below({ top, ink, hint, next, say, onHint }: BelowProps) {
  const size = useRowText();
  return (
    <Row top={top} height={TOOLS}>
      {hint ? (
        <Hint {...hint} ink={ink} />
      ) : next ? (
        <Next {...next} ink={ink} />
      ) : (
        <>
          {say && (
            <Animated.View key={say} entering={fadeIn()} style={styles.say}>
              <T variant="label" size={size} center={!onHint} color={ink} accessibilityLiveRegion="polite">
                {say}
              </T>
            </Animated.View>
          )}
          {onHint && <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={onHint} />}
        </>
      )}
    </Row>
  );
}

/** An ending is looked at for a moment, before it offers more. */
const NOTICED_MS = 900;

const Next = (next: Answered & { ink: string }) => useNoticed(NOTICED_MS) && <Hint {...next} variant="primary" />;

const styles = StyleSheet.create({ say: { flex: 1 } });
