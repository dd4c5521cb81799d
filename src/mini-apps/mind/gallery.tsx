import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatTime, layout, space, T } from '@/kit';
import { useSequence } from '@/kit/time/sequence';
import { GlassTabs } from './GlassTabs';
import { PillButton } from './PillButton';
import { PrivacyNote } from './PrivacyNote';
import { Ring } from './Ring';

const STEPS = [3000, 5000];
const TABS = [
  { value: 'eyes', label: 'Exercises' },
  { value: 'break', label: '20-20-20' },
];
const EMBERS = ['#E8B48A', '#D98866', '#C8664A', '#E8B48A'];

/** What the mind tools share. */
export function MindTools() {
  const [tab, setTab] = useState('eyes');
  const sequence = useSequence(STEPS);
  return (
    <View style={styles.section}>
      <View style={styles.night}>
        <GlassTabs options={TABS} value={tab} onChange={setTab} />
        <Ring progress={sequence.progress} size={170} colors={EMBERS} track="rgba(255,255,255,0.08)">
          <T variant="hero" color="#F2F4FF">
            {formatTime(sequence.left)}
          </T>
        </Ring>
        <PillButton label={sequence.running ? 'Pause' : 'Begin'} icon="play" color="#F2C9A8" onPress={sequence.toggle} />
        <PillButton label="Next" color="rgba(255,255,255,0.1)" ink="#F2F4FF" full onPress={sequence.next} />
      </View>
      <PrivacyNote />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: space.lg },
  night: { padding: space.lg, gap: space.lg, alignItems: 'center', backgroundColor: '#10142E' },
});
