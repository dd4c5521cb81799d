import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeOut, Icon, radius, space, T } from '@/kit';
import { useTimers } from '@/kit/time/timers';

const TAG_MS = 2600;

type Tag = { name: string; n: number };

/** The name of the fish that was touched last, for a moment. `onGone` is called when it goes, not when another takes its place. */
export function useNameTag(onGone: () => void) {
  const [tag, setTag] = useState<Tag>();
  const timers = useTimers();
  return {
    tag,
    showName(name: string) {
      timers.clear();
      setTag((last) => ({ name, n: (last?.n ?? 0) + 1 }));
      timers.after(TAG_MS, () => {
        setTag(undefined);
        onGone();
      });
    },
  };
}

export const NameTag = ({ tag }: { tag?: Tag }) => (
  <View accessibilityLiveRegion="polite" style={styles.place}>
    {tag && (
      <Animated.View key={tag.n} entering={enterUp()} exiting={fadeOut()} style={styles.tag}>
        <Icon name="fish" size={16} color="#E8FBFF" />
        <T variant="bodyStrong" color="#F2FCFF">
          {tag.name}
        </T>
      </Animated.View>
    )}
  </View>
);

const styles = StyleSheet.create({
  place: { position: 'absolute', top: space.md, left: 0, right: 0, height: 40, pointerEvents: 'none' },
  // One tag goes while the next one comes: they lie over each other.
  tag: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(4,30,50,0.55)',
  },
});
