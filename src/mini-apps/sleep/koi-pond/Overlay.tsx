import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeIn, fadeOut, Icon, radius, space, T, Tap } from '@/kit';
import { plate } from '../scene-kit/plate';
import { MODES, type Mode } from './data';

const PALE = '#E8F4EF';
const GLASS = 'rgba(12,32,30,0.62)';

export const Hint = ({ words }: { words: Mode['hint'] }) => (
  <Animated.View entering={fadeIn(700, 600)} exiting={fadeOut(400)} style={[plate.place, styles.said]}>
    <View style={plate.words}>
      <T variant="title" center color="#FFFFFF">
        {words[0]}
      </T>
      <T center color="#E8F4EF">
        {words[1]}
      </T>
    </View>
  </Animated.View>
);

export const Grown = ({ name }: { name: string }) => (
  <Animated.View entering={enterUp()} exiting={fadeOut()} style={[plate.place, styles.said]}>
    <View accessible accessibilityLiveRegion="polite" style={[plate.words, styles.grown]}>
      <Icon name="fish" size={18} color={PALE} />
      <T variant="bodyStrong" color={PALE}>
        {`${name} grew a little`}
      </T>
    </View>
  </Animated.View>
);

export const ModeBar = ({ mode, onChange }: { mode: Mode; onChange: (mode: Mode) => void }) => (
  <View style={styles.bottom}>
    <View accessibilityRole="tablist" style={styles.bar}>
      {MODES.map((choice) => {
        const selected = choice.id === mode.id;
        const ink = selected ? '#173A36' : PALE;
        return (
          <Tap
            key={choice.id}
            accessibilityRole="tab"
            accessibilityLabel={choice.name}
            accessibilityState={{ selected }}
            onPress={() => onChange(choice)}
            style={[styles.mode, selected && styles.selected]}
          >
            <Icon name={choice.icon} size={20} color={ink} />
            <T variant="bodyStrong" color={ink}>
              {choice.label}
            </T>
          </Tap>
        );
      })}
    </View>
  </View>
);

const styles = StyleSheet.create({
  said: { pointerEvents: 'none' },
  grown: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  bottom: { position: 'absolute', bottom: space.md, left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  bar: { flexDirection: 'row', gap: space.xs, padding: space.xs, borderRadius: radius.pill, backgroundColor: GLASS },
  mode: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
  },
  selected: { backgroundColor: '#E6F5EC' },
});
