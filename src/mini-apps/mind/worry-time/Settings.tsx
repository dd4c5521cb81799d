/*
 * Draws the settings for the daily window: an hour stepper, minute chips, a choice of length, and
 * a line of running totals below them. It holds no state of its own. Each control hands `setSave`
 * a function that copies the latest record with one field replaced, and the controls show whatever
 * record arrives in `save`.
 */
import { StyleSheet, View } from 'react-native';
import { Chip, IconButton, space, T, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { counted } from '@/kit/numbers/counted';
import type { WorryTimeState } from './record';
import { clock } from './window';

/**
 * The chip equal to the saved minute is lit, so a minute outside this list lights none. Padding
 * turns 0 into `:00`.
 */
const MINUTES = [0, 15, 30, 45];
const LENGTHS = [10, 15, 20].map((value) => ({ value, label: `${value} min` }));

/**
 * `setSave` takes a change rather than a finished record: built on `latest`, a press does not undo
 * another field that changed since this render.
 */
type SettingsProps = { save: WorryTimeState; setSave: (change: (latest: WorryTimeState) => WorryTimeState) => void };

/** When the daily window opens, and how long it is. */
export function Settings({ save: { hour, minute, length, sessions, solved, letGo }, setSave }: SettingsProps) {
  const theme = useTheme();
  // Adding 24 first keeps the sum from going negative, since `%` keeps the minus sign: from 0, one
  // hour earlier is (0 - 1 + 24) % 24 = 23, and from 23 one hour later is 48 % 24 = 0.
  const turn = (hours: number) => setSave((latest) => ({ ...latest, hour: (latest.hour + hours + 24) % 24 }));
  return (
    <View style={styles.settings}>
      <View style={styles.time}>
        <T variant="label" dim>
          Daily worry window
        </T>
        <View style={styles.hour}>
          <IconButton icon="minus" label="Earlier hour" bg={theme.surface2} onPress={() => turn(-1)} />
          <T variant="display" center accessibilityLiveRegion="polite" style={styles.clock}>
            {clock(hour, minute)}
          </T>
          <IconButton icon="plus" label="Later hour" bg={theme.surface2} onPress={() => turn(1)} />
        </View>
        <View style={styles.minutes}>
          {MINUTES.map((choice) => (
            <Chip
              key={choice}
              label={`:${String(choice).padStart(2, '0')}`}
              selected={choice === minute}
              onPress={() => setSave((latest) => ({ ...latest, minute: choice }))}
            />
          ))}
        </View>
      </View>
      <Choice
        label="Length"
        options={LENGTHS}
        value={length}
        onChange={(minutes) => setSave((latest) => ({ ...latest, length: minutes }))}
      />
      <T variant="caption" dim>
        Pick a time when you are usually free and calm, not right before bed. Same time every day works best.
      </T>
      <View style={[styles.line, { backgroundColor: theme.line }]} />
      <T variant="caption" dim>
        So far: {counted(sessions, 'worry session')} · {solved} solved · {letGo} let go
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  settings: { gap: space.lg },
  time: { gap: space.md },
  hour: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.md },
  clock: { minWidth: 150, fontVariant: ['tabular-nums'] },
  minutes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
  line: { height: StyleSheet.hairlineWidth },
});
