import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { Button } from '@/kit/controls/Button';
import { Chip, Segmented } from '@/kit/controls/choices';
import { Group, Row } from '@/kit/controls/rows';
import { Sheet } from '@/kit/controls/Sheet';
import { Slider } from '@/kit/controls/Slider';
import { T } from '@/kit/controls/T';
import { fonts, layout, radius, useTheme } from '@/kit/look/theme';

type Kind = 'short' | 'long' | 'form' | 'firm';

export function Sheets() {
  const [open, setOpen] = useState<Kind>();
  const close = () => setOpen(undefined);
  return (
    <View style={styles.section}>
      {(['short', 'long', 'form', 'firm'] as const).map((kind) => (
        <Button key={kind} label={`Open ${kind}`} variant="secondary" size="sm" onPress={() => setOpen(kind)} />
      ))}
      <Sheet visible={open === 'short'} onClose={close} title="How it works">
        <T dim>Breathe in while the circle grows, and out while it shrinks. There is nothing to reach.</T>
      </Sheet>
      <Sheet visible={open === 'long'} onClose={close} title="History">
        <Group inset={false}>
          {Array.from({ length: 24 }, (_, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change
            <Row key={i} title={`Evening ${i + 1}`} value="4:05" valueVariant="mono" />
          ))}
        </Group>
      </Sheet>
      <Sheet visible={open === 'form'} onClose={close} title="Before you go">
        <Form onDone={close} />
      </Sheet>
      <Sheet visible={open === 'firm'} onClose={close} dismissable={false}>
        <Button label="Only I close this" onPress={close} full />
      </Sheet>
    </View>
  );
}

function Form({ onDone }: { onDone: () => void }) {
  const theme = useTheme();
  const [mood, setMood] = useState('Okay');
  const [volume, setVolume] = useState(0.5);
  return (
    <View style={styles.form}>
      <TextInput
        accessibilityLabel="A word about it"
        placeholder="A word about it"
        placeholderTextColor={theme.textFaint}
        style={[styles.input, { color: theme.text, backgroundColor: theme.surface2 }]}
      />
      <Segmented options={['Low', 'Okay', 'Good'].map((label) => ({ value: label, label }))} value={mood} onChange={setMood} />
      <Slider label="Volume" value={volume} onChange={setVolume} />
      <Chip label={mood} selected />
      <Button label="Done" onPress={onDone} full />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: 8, alignItems: 'flex-start' },
  form: { gap: 16 },
  input: { fontFamily: fonts.regular, fontSize: 16, padding: 14, borderRadius: radius.md },
});
