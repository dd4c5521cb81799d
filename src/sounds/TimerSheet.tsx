import { StyleSheet, View } from 'react-native';
import { fonts, formatTime, ProgressRing, radius, Sheet, T, Tap, useTheme } from '@/kit';
import { TIMER_OPTIONS } from '@/kit/sound/mix';

export type TimerSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** Milliseconds left; 0 without a timer. */
  remaining: number;
  /** How many minutes the running timer was set to. */
  total: number | null;
  onPick: (minutes: number | null) => void;
};

export function TimerSheet({ visible, onClose, remaining, total, onPick }: TimerSheetProps) {
  const running = remaining > 0;
  return (
    <Sheet visible={visible} onClose={onClose} title="Sleep timer">
      <T dim style={styles.lead}>
        Your mix fades out gently when the timer ends, so you can drift off without reaching for the phone. Sounds keep playing while you
        use other apps or lock your phone.
      </T>
      {running ? (
        <View style={styles.ring}>
          <ProgressRing size={132} stroke={8} progress={total ? remaining / (total * 60_000) : 1}>
            <T variant="display" style={styles.digits}>
              {formatTime(remaining)}
            </T>
            <T variant="caption" dim>
              left
            </T>
          </ProgressRing>
        </View>
      ) : null}
      <View style={styles.options}>
        {TIMER_OPTIONS.map((minutes) => (
          <Option
            key={minutes}
            minutes={minutes}
            selected={minutes === null ? !running : running && total === minutes}
            onPress={() => onPick(minutes)}
          />
        ))}
      </View>
    </Sheet>
  );
}

function Option({ minutes, selected, onPress }: { minutes: number | null; selected: boolean; onPress: () => void }) {
  const theme = useTheme();
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityState={{ selected }}
      accessibilityLabel={minutes === null ? 'Timer off' : `${minutes} minutes`}
      style={[styles.option, { backgroundColor: selected ? theme.text : theme.surface2 }]}
    >
      <T color={selected ? theme.bg : theme.text} style={styles.number}>
        {minutes ?? 'Off'}
      </T>
      <T variant="caption" color={selected ? theme.bg : theme.textDim}>
        {minutes === null ? 'no timer' : 'minutes'}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  lead: { marginBottom: 20 },
  ring: { alignItems: 'center', marginBottom: 24 },
  digits: { fontVariant: ['tabular-nums'] },
  options: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 8 },
  option: { width: '31.5%', minHeight: 76, borderRadius: radius.md, alignItems: 'center', justifyContent: 'center' },
  number: { fontFamily: fonts.display, fontSize: 22, lineHeight: 28 },
});
