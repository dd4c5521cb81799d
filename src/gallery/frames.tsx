/*
 * Shows the shell around a mini-app with different sets of props, one at a time, chosen by chips.
 * A made-up catalog entry comes through the context as it would for a mini-app, and a small
 * component prints the size of the area it is given. Nothing is saved or loaded; the handlers do
 * nothing.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, useWindowDimensions, View } from 'react-native';
import type { CatalogEntry } from '@/catalog/types';
import { Button } from '@/kit/controls/Button';
import { Chip } from '@/kit/controls/choices';
import { Slider } from '@/kit/controls/Slider';
import { T } from '@/kit/controls/T';
import { AreaProvider, MiniAppContext, useArea, useGodotStatus } from '@/kit/frame/area';
import { Shell, type ShellProps } from '@/kit/frame/Shell';

const ENTRY: CatalogEntry = {
  id: 'paper-boats',
  title: 'Paper Boats',
  tagline: 'Fold one and let it go',
  category: 'fidget',
  icon: 'sail-boat',
  colors: ['#8EC5FF', '#2A2F52'],
  tags: ['tactile', 'quick'],
  keywords: [],
  // The contents come from FRAMES, not from here. A call would give a rejected promise, not throw.
  load: () => Promise.reject(new Error('Only a sample')),
  duration: '1m',
  intensity: 'calm',
};

const nothing = () => {};
const HELP = 'Tap the water to set a boat on it. There is nothing to reach.';
const STATS = [
  { label: 'boats', value: 12 },
  { label: 'best', value: '4:07' },
  { label: 'lost', value: 0 },
];

/**
 * Nine text fields, which make the scrolling frame long and give the keyboard something to open
 * for. The names are also the React keys, so they must differ.
 */
const LINES = ['Morning', 'Noon', 'Afternoon', 'Evening', 'Night', 'Dream', 'Thanks', 'Worry', 'Plan'];

/**
 * Each entry tries another mix: only contents, nearly every option at once, a title too long for
 * its place, contents that scroll, and a view laid beneath instead of children. The keys become
 * the labels of the chips.
 */
const FRAMES: Record<string, ShellProps> = {
  plain: { children: <Size /> },
  night: {
    background: ['#0E1020', '#3B4170'],
    subtitle: 'Evening pond',
    stats: STATS,
    help: HELP,
    onRestart: nothing,
    settings: <Slider label="Wind" value={0.4} onChange={nothing} />,
    footer: <Button label="Fold a boat" full size="lg" />,
    children: <Size />,
  },
  sand: { background: '#F4E4C1', help: HELP, stats: STATS, children: <Size /> },
  crowded: {
    title: 'A very long title that has no room',
    background: '#3B4170',
    help: HELP,
    onRestart: nothing,
    settings: <Size />,
    actions: [{ icon: 'undo', label: 'Undo', onPress: nothing }],
  },
  scroll: {
    scroll: true,
    keyboard: true,
    help: HELP,
    footer: <Button label="Save" full />,
    children: LINES.map((line) => <Line key={line} name={line} />),
  },
  engine: { tone: 'dark', underlay: <View style={{ flex: 1, backgroundColor: '#C9A57A' }} /> },
};

/** The frame around a mini-app, as high as the screen. */
export function Frames() {
  const { height } = useWindowDimensions();
  // Must be a key of FRAMES, or the shell would get no props at first.
  const [frame, setFrame] = useState('night');
  // The box gets the window height, since inside a scrolling page there is no height to fill. The
  // key remounts the provider and the shell with every other frame, so nothing held in them
  // carries over. "fails" writes to a store outside this component to show the error state.
  return (
    <View>
      <View style={styles.row}>
        {Object.keys(FRAMES).map((name) => (
          <Chip key={name} label={name} selected={frame === name} onPress={() => setFrame(name)} />
        ))}
        <Chip label="fails" onPress={() => useGodotStatus.setState({ state: 'error' })} />
      </View>
      <View style={{ height }}>
        <MiniAppContext.Provider value={ENTRY}>
          <AreaProvider key={frame}>
            <Shell {...FRAMES[frame]} />
          </AreaProvider>
        </MiniAppContext.Provider>
      </View>
    </View>
  );
}

/**
 * Reads the area from the nearest provider, so it shows what a mini-app in that place would have
 * to draw on.
 */
function Size() {
  const { width, height } = useArea();
  return <T center>{`${width} × ${height}`}</T>;
}

function Line({ name }: { name: string }) {
  return <TextInput placeholder={name} accessibilityLabel={name} style={styles.line} />;
}

/**
 * The four-digit colour is a grey with alpha 0x44, about 27 %, so the fields stand out on light
 * and on dark backgrounds.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 20 },
  line: { backgroundColor: '#8884', borderRadius: 14, padding: 16, fontSize: 16 },
});
