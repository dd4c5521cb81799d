import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, Icon, radius, Slider, T, Tap, useTheme } from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import type { AmbientSound } from '@/kit/sound/files';
import { type SoundGroup, SUBTITLE } from '@/kit/sound/mix';
import { useFontScale } from '@/platform/fontScale';

export const TILE_H = 96;

export type SoundTileProps = {
  sound: AmbientSound;
  group: SoundGroup;
  /** Absent while the sound is off. */
  volume?: number;
  width: number;
  /** Also gives the press its feel: it may be refused. */
  onToggle: () => void;
  /** `final` when the finger leaves the slider. */
  onVolume: (volume: number, final: boolean) => void;
};

/** A switch for one sound, with its volume while it is on. */
export const SoundTile = memo(function SoundTile({ sound, group, volume, width, onToggle, onVolume }: SoundTileProps) {
  const theme = useTheme();
  const room = Math.max(0, useFontScale() - 1) * 24; // for larger text
  const on = volume !== undefined;
  const subtitle = SUBTITLE[sound.id];
  return (
    <View
      style={[
        styles.tile,
        { width, height: TILE_H + room },
        on
          ? { backgroundColor: theme.surface2, borderColor: alpha(group.color, 0.6) }
          : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      <Tap
        haptic={false}
        onPress={onToggle}
        accessibilityRole="switch"
        accessibilityState={{ checked: on }}
        accessibilityLabel={subtitle ? `${sound.label}, ${subtitle}` : sound.label}
        accessibilityHint={on ? 'Removes this sound from the mix' : 'Adds this sound to the mix'}
        style={[styles.switch, on && styles.aboveSlider]}
      >
        <Icon name={sound.icon} size={22} color={on ? group.color : theme.textDim} />
        <View>
          <T variant="bodyStrong" numberOfLines={1} adjustsFontSizeToFit>
            {sound.label}
          </T>
          {subtitle && !on ? (
            <T variant="caption" dim numberOfLines={1} adjustsFontSizeToFit>
              {subtitle}
            </T>
          ) : null}
        </View>
      </Tap>
      {on ? (
        <Animated.View entering={fadeIn()} style={styles.slider}>
          <Slider
            label={`${sound.label} volume`}
            value={volume}
            height={28}
            color={group.color}
            onChange={(value) => onVolume(value, false)}
            onEnd={(value) => onVolume(value, true)}
          />
        </Animated.View>
      ) : null}
    </View>
  );
});

const PAD = 14;

const styles = StyleSheet.create({
  tile: { borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  switch: { flex: 1, padding: PAD, justifyContent: 'space-between' },
  aboveSlider: { paddingBottom: 0 },
  slider: { marginHorizontal: PAD, marginBottom: 4 },
});
