import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useShallow } from 'zustand/react/shallow';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { TOOLS } from '../cells/layout';
import { Offer } from '../words/Offer';
import { Hint, Offers, Row, useRowText } from '../words/Row';
import { Tool } from '../words/Tool';
import { useNoticed } from '../words/useNoticed';
import type { newPuzzle } from './puzzle';

type Puzzle<Kind extends string, Start, Move, Table, Lit, Own extends object> = ReturnType<
  typeof newPuzzle<Kind, Start, Move, Table, Lit, Own>
>;

type About = { name: string; about: string };

/** The sheet with what else there is to play. */
export type Kinds<Kind extends string, Table> = {
  /** Of the tool that shows them. */
  icon: string;
  label: string;
  /** Of the sheet, if it is not called as what is offered. */
  title?: string;
  words: Record<Kind, About>;
  /** What a tap on the kind that lies there brings, such as "New". */
  fresh: string;
  /** How far one has come that was begun. */
  left?: (table: Table) => string;
  /** For what is dealt and not thought up: the same one from its start, and today's. */
  again?: About;
  today?: About;
};

type PuzzleRowProps<Kind extends string, Start, Move, Table, Lit, Own extends object> = {
  puzzle: Puzzle<Kind, Start, Move, Table, Lit, Own>;
  ink: string;
  top: number;
  /** Offers another one, such as "New board". */
  another: string;
  kinds?: Kinds<Kind, Table>;
  /** Words in the place of hints and boards: a first lesson, why something can't be done, or one dry line about the end. */
  say?: string;
  /** Whether a hint may help with what is said: it stays beside few words. */
  helps?: boolean;
  /** Whether the end has been seen: only then something new is offered. */
  ended?: boolean;
  /** Whether it may be left as it is: it is solved, but an ending still waits for a hand that may not come. */
  left?: boolean;
  /** What a hint's button does that makes a move for you. */
  follow?: string;
  /** Tools of the game's own, beside "Undo". */
  children?: ReactNode;
};

/** The row below a puzzle: what one can do, what a hint says, and after the end one offer. */
export function PuzzleRow<Kind extends string, Start, Move, Table, Lit, Own extends object>({
  puzzle,
  ink,
  top,
  another,
  kinds,
  say,
  helps,
  ended,
  left,
  follow = 'Do it for me',
  children,
}: PuzzleRowProps<Kind, Start, Move, Table, Lit, Own>) {
  const [choosing, setChoosing] = useState(false);
  const size = useRowText();
  // Most taps change none of it.
  const { hint, more, done, canUndo, fresh } = puzzle.use(
    useShallow(({ hints, done, canUndo, moves }) => ({
      hint: hints[0],
      more: hints.length > 1,
      done,
      canUndo,
      fresh: !moves.length,
    })),
  );
  const does = hint?.move !== undefined ? follow : hint?.back ? 'Rewind' : undefined;
  return (
    <Row top={top} height={TOOLS}>
      {hint ? (
        <Hint
          say={hint.say}
          ink={ink}
          label={hint.waits ? undefined : more ? 'More' : (does ?? 'Thanks')}
          onPress={more ? puzzle.hint : does ? puzzle.follow : puzzle.endHint}
        />
      ) : done || left ? (
        (ended || left) && <AfterTheEnd say={say} ink={ink} another={another} onPress={puzzle.next} />
      ) : (
        <>
          {(!say || canUndo) && <Tool icon="undo" label="Undo" ink={ink} disabled={!canUndo} onPress={() => puzzle.undo()} />}
          {say ? (
            <Animated.View key={say} entering={fadeIn()} style={styles.say}>
              <T variant="label" size={size} center={!canUndo || helps} color={ink} accessibilityLiveRegion="polite">
                {say}
              </T>
            </Animated.View>
          ) : null}
          {puzzle.hasHints && (!say || helps) && <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={puzzle.hint} />}
          {!say && (
            <>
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
        <Others puzzle={puzzle} kinds={kinds} title={kinds.title ?? another} visible={choosing} onClose={() => setChoosing(false)} />
      )}
    </Row>
  );
}

/** An ending that stands is looked at for a moment, before it offers more. */
const NOTICED_MS = 900;

function AfterTheEnd({ say, ink, another, onPress }: { say?: string; ink: string; another: string; onPress: () => void }) {
  if (!useNoticed(NOTICED_MS)) return null;
  return say ? (
    <Hint say={say} ink={ink} label={another} variant="primary" onPress={onPress} />
  ) : (
    <Animated.View entering={fadeIn(600)}>
      <Button label={another} onPress={onPress} />
    </Animated.View>
  );
}

type OthersProps<Kind extends string, Start, Move, Table, Lit, Own extends object> = {
  puzzle: Puzzle<Kind, Start, Move, Table, Lit, Own>;
  kinds: Kinds<Kind, Table>;
  title: string;
  visible: boolean;
  onClose: () => void;
};

function Others<Kind extends string, Start, Move, Table, Lit, Own extends object>({
  puzzle,
  kinds: { words, fresh, left, again, today },
  title,
  visible,
  onClose,
}: OthersProps<Kind, Start, Move, Table, Lit, Own>) {
  const { kind, begun } = puzzle.use(useShallow(({ kind, moves }) => ({ kind, begun: moves.length > 0 })));
  const stateOf = (one: Kind) => {
    const table = one === kind ? undefined : puzzle.leftAt(one);
    return one === kind ? fresh : table === undefined ? '' : (left?.(table) ?? 'Continue');
  };
  const after = (open: () => void) => () => {
    onClose();
    open();
  };
  return (
    <Offers title={title} visible={visible} onClose={onClose} kinds={puzzle.kinds} words={words} stateOf={stateOf} onChoose={puzzle.turnTo}>
      {again && begun && <Offer {...again} state="" onPress={after(puzzle.again)} />}
      {today && visible && !puzzle.isToday() && <Offer {...today} state="" onPress={after(puzzle.today)} />}
    </Offers>
  );
}

const styles = StyleSheet.create({ say: { flex: 1 } });
