import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, Switch, View } from 'react-native';
import { ArtTile } from '@/kit/controls/ArtTile';
import { EmptyState, ScreenTitle, SectionHead } from '@/kit/controls/headings';
import { Group, Row } from '@/kit/controls/rows';
import { Slider } from '@/kit/controls/Slider';
import { layout, palette } from '@/kit/look/theme';

const Art = ({ colours }: { colours: string[] }) => <LinearGradient colors={colours as [string, string]} style={styles.art} />;

export function Rows() {
  return (
    <View style={styles.section}>
      <Group header="Reminders" footer="Never more than two a day.">
        <Row title="Evening" leading="weather-night" value="21:30" trailing="chevron" onPress={() => {}} />
        <Row title="Sounds" subtitle="Rain on a roof, far away" leading="volume-high" trailing={<Switch value />} />
        <Row title="Volume" leading="tune-variant" below={<Slider label="Volume" value={0.5} />} />
        <Row title="Not available" leading="heart-outline" disabled trailing="external" onPress={() => {}} />
        <Row title="Delete everything" leading="trash-can-outline" destructive onPress={() => {}} />
      </Group>
      <Group>
        <Row
          title="Paper Boats"
          subtitle="Fold the paper once, set your boat on the water and watch it go until it is out of sight"
          subtitleLines={2}
          leading={<Art colours={palette.sea} />}
          valueVariant="mono"
          value="4:05"
          onPress={() => {}}
        />
        <Row title="Chosen" leading={<Art colours={palette.sand} />} trailing="check" onPress={() => {}} />
        <Row title="Played" value={12} valueVariant="caption" />
      </Group>
    </View>
  );
}

export function Headings() {
  return (
    <View style={styles.section}>
      <ScreenTitle title="Journal" subtitle="Only on this phone" action={{ icon: 'magnify', label: 'Search', onPress() {} }} />
      <SectionHead title="For tonight" action={{ label: 'See all', onPress() {}, chevron: true }} />
      <SectionHead
        title="A title that runs over two lines of the phone"
        subtitle="Three of them"
        action={{ label: 'Edit', onPress() {} }}
      />
    </View>
  );
}

export const Empty = () => (
  <EmptyState title="Nothing here yet" body="What you write will be kept here." action={{ label: 'Write something', onPress() {} }} />
);

export function Tiles() {
  return (
    <ScrollView horizontal contentContainerStyle={styles.tiles}>
      <ArtTile art={<Art colours={palette.sea} />} width={148} height={148} title="Paper Boats" caption="5 min" onPress={() => {}} />
      <ArtTile art={<Art colours={palette.night} />} width={112} height={148} title="Night Train to Nowhere" titleLines={2} compact />
      <ArtTile art={<Art colours={palette.wood} />} width={112} height={112} title="Fireplace" compact caption="Endless" />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  section: { gap: 20 },
  art: { width: '100%', height: '100%' },
  tiles: { paddingHorizontal: layout.gutter, gap: layout.gridGap },
});
