import { StyleSheet, View } from 'react-native';
import { space, useTheme } from '@/kit';
import { RoundButton } from './controls';
import { Unhurried } from './Unhurried';
import type { GuidedState } from './useGuided';

type SessionControlsProps = {
  g: GuidedState;
  /** Of the middle button and its ring. */
  color: string;
  /** What skipping does, for screen readers. Its place stays empty without it. */
  skip?: string;
  /** Whether a ring around the middle button shows how far the session is. */
  ring?: boolean;
  size?: number;
  sideSize?: number;
};

/** The buttons of a session that runs or is paused: end, pause, skip. */
export function SessionControls({ g, color, skip, ring = true, size = 60, sideSize = 48 }: SessionControlsProps) {
  const theme = useTheme();
  const side = { size: sideSize, color: theme.textDim };
  const paused = g.status === 'paused';
  return (
    <Unhurried style={styles.row}>
      <RoundButton icon="stop" label="End session" onPress={g.end} {...side} />
      <RoundButton
        icon={paused ? 'play' : 'pause'}
        label={paused ? 'Resume' : 'Pause'}
        onPress={paused ? g.resume : g.pause}
        size={size}
        fill={color}
        color={theme.onAccent}
        ring={ring ? { progress: g.progress, color, track: ringTrack(theme.mode === 'dark') } : undefined}
      />
      {skip ? <RoundButton icon="skip-next" label={skip} onPress={g.skip} {...side} /> : <View style={{ width: sideSize }} />}
    </Unhurried>
  );
}

export const ringTrack = (dark: boolean) => (dark ? 'rgba(255,255,255,0.12)' : 'rgba(28,31,51,0.07)');

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl },
});
