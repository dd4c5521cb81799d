import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { space } from '@/kit/look/theme';
import { Offer } from '../words/Offer';
import { Tool } from '../words/Tool';
import { isFull } from './game';
import { TOOLS } from './places';
import { canGoBack, type newPlay, type Play } from './play';
import { GRADES, type Grade } from './puzzle';

type Game = ReturnType<typeof newPlay>;

/** Below the rack: what one can do, or what a hint says. */
export function Below({ game, now, ink, top }: { game: Game; now: Play; ink: string; top: number }) {
  const [choosing, setChoosing] = useState(false);
  const full = isFull(now.board);
  const fresh = now.chosen < 0 && now.moves === 0 && now.board.past.length === 0 && now.saved.days.length === 0;
  const hint = now.hints[0];
  return (
    <View pointerEvents="box-none" style={[styles.row, { top }]}>
      {hint ? (
        <Animated.View key={hint.say} entering={fadeIn()} style={styles.hint}>
          <T variant="label" color={ink} accessibilityLiveRegion="polite" style={styles.say}>
            {hint.say}
          </T>
          <Button
            size="sm"
            variant="secondary"
            label={now.hints.length > 1 ? 'Go on' : 'Thanks'}
            onPress={now.hints.length > 1 ? game.hint : game.endHint}
          />
        </Animated.View>
      ) : fresh ? (
        <T variant="label" center color={ink} style={styles.say}>
          Tap a cell, then a number.
        </T>
      ) : full ? (
        <>
          <Button label="Another board" onPress={() => game.turnTo(now.board.grade)} />
          <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setChoosing(true)} />
        </>
      ) : (
        <>
          <Tool icon="undo" label="Undo" ink={ink} disabled={!canGoBack(now)} onPress={game.undo} />
          <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={game.hint} />
          <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setChoosing(true)} />
        </>
      )}
      <Sheet visible={choosing} onClose={() => setChoosing(false)} title="Another board">
        {GRADES.map((grade) => (
          <Offer
            key={grade}
            {...WORDS[grade]}
            state={stateOf(now, grade)}
            onPress={() => {
              setChoosing(false);
              game.turnTo(grade);
            }}
          />
        ))}
      </Sheet>
    </View>
  );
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

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    height: TOOLS,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
  },
  hint: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.md, paddingHorizontal: space.sm, maxWidth: 480 },
  say: { flex: 1 },
});
