import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Chip, Segmented } from '@/kit/controls/choices';
import { LevelGrid } from '@/kit/controls/LevelGrid';
import { ProgressRing } from '@/kit/controls/ProgressRing';
import { Slider } from '@/kit/controls/Slider';
import { T } from '@/kit/controls/T';
import { layout, useTheme } from '@/kit/look/theme';

const MINUTES = [5, 10, 20].map((value) => ({ value, label: `${value} min` }));
const MODES = ['Calm', 'Sleep', 'Focus', 'Energy'].map((label) => ({ value: label, label }));

export function Choices() {
  const theme = useTheme();
  const [minutes, setMinutes] = useState(10);
  const [mode, setMode] = useState('Calm');
  return (
    <View style={styles.section}>
      <Segmented options={MINUTES} value={minutes} onChange={setMinutes} />
      <Segmented options={MODES} value={mode} onChange={setMode} size="sm" />
      <View style={styles.line}>
        {MODES.map(({ label }) => (
          <Chip key={label} label={label} selected={label === mode} onPress={() => setMode(label)} />
        ))}
        <Chip label="Teal" selected color={theme.teal} />
      </View>
    </View>
  );
}

export function Sliders() {
  const theme = useTheme();
  const [volume, setVolume] = useState(0.4);
  const [pace, setPace] = useState(5.5);
  return (
    <View style={styles.section}>
      <T dim>Volume {volume.toFixed(2)}</T>
      <Slider label="Volume" value={volume} onChange={setVolume} />
      <T dim>{pace} breaths a minute</T>
      <Slider label="Pace" value={pace} onChange={setPace} min={4.5} max={6.5} step={0.5} color={theme.teal} />
      <Slider label="Full" value={1} />
    </View>
  );
}

export function Rings() {
  const theme = useTheme();
  const [level, setLevel] = useState(2);
  return (
    <View style={styles.section}>
      <View style={styles.line}>
        <ProgressRing progress={0.25} size={88} stroke={8}>
          <T variant="mono">25 %</T>
        </ProgressRing>
        <ProgressRing progress={0} size={56} stroke={6} />
        <ProgressRing progress={0.9} size={56} stroke={6} color={theme.teal} />
        <ProgressRing progress={1.7} size={56} stroke={6} color={theme.rose} />
      </View>
      <LevelGrid count={12} completed={[0, 1]} unlocked={3} current={level} onSelect={setLevel} />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: 12 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
});
