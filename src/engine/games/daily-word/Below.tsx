import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { space, useTheme } from '@/kit/look/theme';
import { dayKey } from '@/kit/time/days';
import { Tool } from '../../shared/words/Tool';
import { Almanac } from './Almanac';
import { EMPTY, isOver } from './game';
import { TOOLS } from './places';
import { type Play, type Player, todayWaits } from './play';

type BelowProps = {
  game: Player;
  now: Play;
  ink: string;
  top: number;
  /** Whether the poem can be read. */
  stands: boolean;
  onShare: () => void;
};

/** Below the keys: a hint, what the game has to say, and the almanac. Below a poem: the next word. */
export function Below({ game, now, ink, top, stands, onShare }: BelowProps) {
  const theme = useTheme();
  const [reading, setReading] = useState(false);
  const { round, saved } = now;
  const over = isOver(round);
  const waits = todayWaits(now, dayKey());
  const first = round.tries.length === 0 && round.row === EMPTY && Object.keys(saved.poems).length === 0;
  const note = now.note || (first ? 'Find the hidden word.\nTry one of five letters.' : '');
  const next = waits ? 'Today’s word' : saved.aside.length ? 'Continue' : 'New word';
  return (
    <View pointerEvents="box-none" style={[styles.row, { top }]}>
      {over ? (
        stands ? (
          <Tool icon="share-variant-outline" label="Share" ink={ink} onPress={onShare} />
        ) : (
          <View style={styles.blank} />
        )
      ) : (
        !first && <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={game.suggest} />
      )}
      <View style={styles.middle}>
        {over ? (
          stands && (
            <Animated.View entering={fadeIn(400)}>
              <Button size="sm" style={styles.next} label={next} color={theme.sage} onPress={game.next} />
            </Animated.View>
          )
        ) : note ? (
          <Animated.View key={note} entering={fadeIn(250)}>
            <T variant="label" center color={ink} maxFontSizeMultiplier={1.3}>
              {note}
            </T>
          </Animated.View>
        ) : (
          waits && <Button size="sm" variant="secondary" label="Today’s word" onPress={game.next} />
        )}
      </View>
      {Object.keys(saved.poems).length > 0 && (!over || stands) ? (
        <Tool icon="book-open-variant" label="Almanac" ink={ink} onPress={() => setReading(true)} />
      ) : (
        over && <View style={styles.blank} />
      )}
      <Almanac poems={saved.poems} visible={reading} onClose={() => setReading(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: space.xs,
    right: space.xs,
    height: TOOLS,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  middle: { flex: 1, alignItems: 'center', pointerEvents: 'box-none' },
  blank: { width: 92 },
  next: { minHeight: 44 },
});
