import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useShallow } from 'zustand/react/shallow';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { useFontScale } from '@/platform/fontScale';
import { useOwnEngine } from '../../open';
import { TOOLS } from '../cells/layout';
import { Tool } from '../words/Tool';
import { Chair } from './Chair';
import type { newMatch } from './match';
import type { Guest } from './rivals';

type MatchRowProps<Move, Table, Own extends object> = {
  match: ReturnType<typeof newMatch<Move, Table, Own>>;
  ink: string;
  top: number;
  /** What each of them is like in this game. */
  about: Partial<Record<Guest, string>>;
  /** One or two short lines, if anything has to be said; the first of them stays above the way on. */
  say?: string;
  /** Clears the board after a game, for somebody who was asked over; then the game calls `again`. */
  clear?: () => void;
  /** Begins another game, once the last one has been seen to its end. */
  next?: () => void;
  /** What the way back is called, if it leads further than usual. */
  undo?: string;
};

/** The row below a board: "Undo", a word, and the chair opposite. Whoever sits there plays as long as the row stands. */
export function MatchRow<Move, Table, Own extends object>({
  match,
  ink,
  top,
  about,
  say,
  clear,
  next,
  undo = 'Undo',
}: MatchRowProps<Move, Table, Own>) {
  const { canUndo, guest } = match.use(useShallow(({ canUndo, seat }) => ({ canUndo, guest: seat.guest })));
  const paused = useOwnEngine((s) => s.paused);
  const size = Math.min(13, 14 / useFontScale()); // larger, its last line would fall out of the row
  useEffect(() => (paused ? undefined : match.wake()), [match, paused]);
  const invite = (who: Guest) => {
    match.invite(who);
    if (match.now().over) (clear ?? match.again)();
  };
  return (
    <View pointerEvents="box-none" style={[styles.row, { top }]}>
      {canUndo ? (
        <Animated.View entering={fadeIn()}>
          <Tool icon="undo" label={undo} ink={ink} onPress={match.undo} />
        </Animated.View>
      ) : (
        <View style={styles.none} />
      )}
      <View style={next ? styles.next : styles.say}>
        {next && (
          <Animated.View entering={fadeIn(500)} style={styles.ended}>
            {say && (
              <T variant="caption" center color={ink} numberOfLines={1} style={styles.result}>
                {say.split('\n')[0]}
              </T>
            )}
            <Tool icon="restart" label="New game" ink={ink} onPress={() => next()} />
          </Animated.View>
        )}
        {!next && say && (
          <Animated.View key={say} entering={fadeIn(300)}>
            <T variant="caption" size={size} center color={ink}>
              {say}
            </T>
          </Animated.View>
        )}
      </View>
      <Chair guest={guest} ink={ink} about={about} onChoose={invite} />
    </View>
  );
}

const styles = StyleSheet.create({
  none: { width: 92 },
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: TOOLS,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  say: { flex: 1, pointerEvents: 'none' },
  next: { flex: 1, alignItems: 'center' },
  ended: { alignItems: 'center' },
  result: { marginBottom: -12 },
});
