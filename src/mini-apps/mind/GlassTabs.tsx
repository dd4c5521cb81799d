import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { fonts, radius, SPRING_SETTLE, T, Tap } from '@/kit';

export type GlassTabsProps<Value> = {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
};

const PADDING = 4;
const INK = { chosen: '#F2F4FF', other: 'rgba(232,236,255,0.6)' };

/** One choice of a few, for dark pictures that shine through. */
export function GlassTabs<Value extends string | number>({ options, value, onChange }: GlassTabsProps<Value>) {
  const [width, setWidth] = useState(0);
  const share = width / Math.max(1, options.length);
  const chosen = options.findIndex((option) => option.value === value);

  const offset = useSharedValue(0);
  useEffect(() => {
    offset.value = withSpring(Math.max(0, chosen) * share, SPRING_SETTLE);
  }, [offset, chosen, share]);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.value }] }));

  return (
    <View accessibilityRole="tablist" onLayout={(event) => setWidth(event.nativeEvent.layout.width - 2 * PADDING)} style={styles.track}>
      {width > 0 && <Animated.View style={[styles.highlight, { width: share }, slide]} />}
      {options.map((option, i) => (
        <Tap
          key={option.value}
          onPress={() => onChange(option.value)}
          accessibilityRole="tab"
          accessibilityLabel={option.label}
          accessibilityState={{ selected: i === chosen }}
          style={styles.tab}
        >
          <T size={13} numberOfLines={1} adjustsFontSizeToFit color={i === chosen ? INK.chosen : INK.other} style={styles.label}>
            {option.label}
          </T>
        </Tap>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    alignSelf: 'stretch',
    padding: PADDING,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: 'rgba(255,255,255,0.07)',
  },
  highlight: {
    position: 'absolute',
    top: PADDING,
    bottom: PADDING,
    left: PADDING,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  tab: { flex: 1, minHeight: 40, alignItems: 'center', justifyContent: 'center' },
  label: { fontFamily: fonts.bold },
});
