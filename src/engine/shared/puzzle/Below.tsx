import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useShallow } from 'zustand/react/shallow';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { Hint, Offers, Row } from '../words/Below';
import { Tool } from '../words/Tool';
import type { newPuzzle } from './puzzle';

/** How high the row is. A game leaves so much room for it. */
export const TOOLS = 60;

type Puzzle<Kind extends string, Start, Move, Table, Lit, Own extends object> = ReturnType<
  typeof newPuzzle<Kind, Start, Move, Table, Lit, Own>
>;

type BelowProps<Kind extends string, Start, Move, Table, Lit, Own extends object> = {
  puzzle: Puzzle<Kind, Start, Move, Table, Lit, Own>;
  ink: string;
  top: number;
  /** Offers another one, such as "Another board". */
  another: string;
  /** Where there are several kinds: the tool that shows them, what each is like, and how far one has come that was begun. */
  kinds?: {
    icon: string;
    label: string;
    words: Record<Kind, { name: string; about: string }>;
    /** What a tap on the kind that lies there brings, such as "A new one". */
    fresh: string;
    left?: (table: Table) => string;
  };
  /** Words in the place of hints and boards: a first lesson, or that nothing is possible any more. */
  say?: string;
  /** Whether the end has been seen: only then something new is offered. */
  ended: boolean;
  /** What a hint's button does that makes a move for you. */
  follow?: string;
  /** Tools of the game's own, beside "Undo". */
  children?: ReactNode;
};

/** The row below a puzzle: what one can do, what a hint says, and after the end one offer. */
export function Below<Kind extends string, Start, Move, Table, Lit, Own extends object>({
  puzzle,
  ink,
  top,
  another,
  kinds,
  say,
  ended,
  follow = 'Do it',
  children,
}: BelowProps<Kind, Start, Move, Table, Lit, Own>) {
  const [choosing, setChoosing] = useState(false);
  // Most taps change none of it.
  const { hint, more, done, canUndo, fresh, kind } = puzzle.use(
    useShallow(({ hints, done, canUndo, moves, kind }) => ({
      hint: hints[0],
      more: hints.length > 1,
      done,
      canUndo,
      fresh: !moves.length,
      kind,
    })),
  );
  const does = hint?.move !== undefined ? follow : hint?.back ? 'Go back' : undefined;
  return (
    <Row top={top} height={TOOLS}>
      {hint ? (
        <Hint
          say={hint.say}
          ink={ink}
          label={more ? 'Go on' : (does ?? 'Thanks')}
          onPress={more ? puzzle.hint : does ? puzzle.follow : puzzle.endHint}
        />
      ) : done ? (
        ended && (
          <Animated.View entering={fadeIn(600)}>
            <Button label={another} onPress={puzzle.next} />
          </Animated.View>
        )
      ) : (
        <>
          {(!say || canUndo) && <Tool icon="undo" label="Undo" ink={ink} disabled={!canUndo} onPress={() => puzzle.undo()} />}
          {say ? (
            <T variant="label" center={!canUndo} color={ink} accessibilityLiveRegion="polite" style={styles.say}>
              {say}
            </T>
          ) : (
            <>
              {puzzle.hasHints && <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={puzzle.hint} />}
              {children}
              {kinds ? (
                <Tool icon={kinds.icon} label={kinds.label} ink={ink} onPress={() => setChoosing(true)} />
              ) : (
                <Tool icon="restart" label={another} ink={ink} disabled={fresh} onPress={puzzle.next} />
              )}
            </>
          )}
        </>
      )}
      {kinds && (
        <Offers
          title={another}
          visible={choosing}
          onClose={() => setChoosing(false)}
          kinds={puzzle.kinds}
          words={kinds.words}
          stateOf={(one) => {
            const left = one === kind ? undefined : puzzle.leftAt(one);
            return one === kind ? kinds.fresh : left === undefined ? '' : (kinds.left?.(left) ?? 'Go on');
          }}
          onChoose={puzzle.turnTo}
        />
      )}
    </Row>
  );
}

const styles = StyleSheet.create({ say: { flex: 1 } });
