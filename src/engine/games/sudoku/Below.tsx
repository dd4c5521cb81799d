import { memo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { Hint, Offers, Row } from '../../shared/words/Below';
import { Tool } from '../../shared/words/Tool';
import { isFull } from './game';
import { TOOLS } from './places';
import { canGoBack, type newPlay, type Play } from './play';
import { GRADES, type Grade } from './puzzle';

type Game = ReturnType<typeof newPlay>;

type BelowProps = { game: Game; ink: string; top: number };

/** Below the rack: what one can do, or what a hint says. */
export const Below = memo(function Below({ game, ink, top }: BelowProps) {
  const [choosing, setChoosing] = useState(false);
  // Most taps change none of it.
  const { hint, more, full, fresh, back } = game.play(useShallow(seen));
  return (
    <Row top={top} height={TOOLS}>
      {hint ? (
        <Hint say={hint.say} ink={ink} label={more ? 'Go on' : 'Thanks'} onPress={more ? game.hint : game.endHint} />
      ) : fresh ? (
        <T variant="label" center color={ink} style={styles.say}>
          Tap a cell, then a number.
        </T>
      ) : full ? (
        <>
          <Button label="Another board" onPress={() => game.turnTo(game.play.getState().board.grade)} />
          <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setChoosing(true)} />
        </>
      ) : (
        <>
          <Tool icon="undo" label="Undo" ink={ink} disabled={!back} onPress={game.undo} />
          <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={game.hint} />
          <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setChoosing(true)} />
        </>
      )}
      <Offers
        title="Another board"
        visible={choosing}
        onClose={() => setChoosing(false)}
        kinds={GRADES}
        words={WORDS}
        stateOf={(grade) => stateOf(game.play.getState(), grade)}
        onChoose={game.turnTo}
      />
    </Row>
  );
});

function seen(now: Play) {
  const { hints, board, chosen, moves, saved } = now;
  const fresh = chosen < 0 && moves === 0 && board.past.length === 0 && saved.days.length === 0;
  return { hint: hints[0], more: hints.length > 1, full: isFull(board), fresh, back: canGoBack(now) };
}

const WORDS: Record<Grade, { name: string; about: string }> = {
  box: { name: 'Gentle', about: 'Looking into one box is enough.' },
  row: { name: 'Easy', about: 'Rows and columns have their say too.' },
  cell: { name: 'Thoughtful', about: 'Ask a cell what it can still hold.' },
  pair: { name: 'Deep', about: 'Two cells together tell you something.' },
};

function stateOf({ saved, board: current }: Play, grade: Grade) {
  const board = saved.boards[grade];
  if (grade === current.grade) return 'A new one';
  return board?.past.length && !isFull(board) ? `Go on, ${board.cells.filter((digit) => !digit).length} left` : '';
}

const styles = StyleSheet.create({ say: { flex: 1 } });
