import { StyleSheet, View } from 'react-native';
import { Icon, radius, Sheet, Slider, space, T, Tap, useTheme } from '@/kit';
import { usePending } from '@/kit/controls/Slider';
import { FOCUS_SOUNDS, type FocusSound } from './sounds';
import type { FocusTimer } from './useFocusTimer';

type SoundSheetProps = { timer: FocusTimer; visible: boolean; onClose: () => void };

/** What is heard while somebody works. */
export function SoundSheet({ timer, visible, onClose }: SoundSheetProps) {
  const { cfg, configure, chooseSound } = timer;
  const [volume, moves] = usePending(cfg.volume, (volume) => configure({ volume }));
  return (
    <Sheet visible={visible} onClose={onClose} title="Sound">
      <View style={styles.sheet}>
        <View style={styles.grid}>
          {FOCUS_SOUNDS.map((sound) => (
            <Tile key={sound.label} {...sound} selected={sound.id === cfg.ambient} onPress={() => chooseSound(sound.id)} />
          ))}
        </View>
        <View>
          <T variant="label" dim>
            Volume
          </T>
          <Slider label="Background volume" value={volume} {...moves} />
        </View>
        <T variant="caption" faint>
          Tap a sound to preview it. It plays during focus sessions.
        </T>
      </View>
    </Sheet>
  );
}

function Tile({ label, icon, selected, onPress }: FocusSound & { selected: boolean; onPress: () => void }) {
  const theme = useTheme();
  const look = selected
    ? { backgroundColor: theme.accentSoft, borderColor: theme.accent }
    : { backgroundColor: theme.surface2, borderColor: 'transparent' };
  return (
    <View style={styles.cell}>
      <Tap
        onPress={onPress}
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityState={{ selected }}
        style={[styles.tile, look]}
      >
        <Icon name={icon} size={24} color={selected ? theme.accent : theme.textDim} />
        <T variant="caption" center dim={!selected} numberOfLines={1} adjustsFontSizeToFit>
          {label}
        </T>
      </Tap>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.lg },
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -space.xs },
  cell: { width: '25%', padding: space.xs },
  tile: {
    minHeight: 72,
    paddingHorizontal: space.xs,
    gap: space.xs,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1.5,
  },
});
