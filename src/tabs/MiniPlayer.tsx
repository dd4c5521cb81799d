import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { fonts, haptics, Icon, T, Tap, useMixer, useTheme } from '@/kit';
import { describeMix, GROUP_OF, layerIds, SOUND } from '@/kit/sound/mix';

export type MiniPlayerProps = {
  /** Whether it stands in one line with the tabs, where room is short. */
  inline?: boolean;
};

/** The mix that is on, in one line for the edge of a tab bar. */
export function MiniPlayer({ inline }: MiniPlayerProps) {
  const theme = useTheme();
  const layers = useMixer((s) => s.layers);
  const playing = useMixer((s) => s.playing);
  const play = useMixer((s) => s.play);
  const pause = useMixer((s) => s.pause);
  const [first] = layerIds(layers);
  if (!first) return null;

  const mix = describeMix(layers);
  const toggle = () => {
    if (playing) pause();
    else play();
    haptics.medium();
  };

  return (
    <View style={[styles.row, { paddingLeft: inline ? 12 : 16 }]}>
      <Tap
        haptic={false}
        onPress={() => router.navigate({ pathname: '/sounds', params: { open: String(Date.now()) } })}
        accessibilityRole="button"
        accessibilityLabel={`Your mix: ${mix}, ${playing ? 'playing' : 'paused'}. Opens Sounds`}
        style={styles.mix}
      >
        <Icon name={SOUND[first].icon} size={20} color={GROUP_OF[first].color} />
        <T numberOfLines={1} style={styles.name}>
          {mix}
        </T>
      </Tap>
      <Tap
        haptic={false}
        onPress={toggle}
        accessibilityRole="button"
        accessibilityLabel={playing ? 'Pause mix' : 'Play mix'}
        style={styles.toggle}
      >
        <Icon name={playing ? 'pause' : 'play'} size={22} color={theme.text} />
      </Tap>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingRight: 4 },
  mix: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  name: { flex: 1, fontFamily: fonts.semibold, fontSize: 15, lineHeight: 20 },
  toggle: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
