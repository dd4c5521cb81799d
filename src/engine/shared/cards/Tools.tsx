import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/kit/look/theme';
import { Tool } from '../words/Tool';
import { TOOLS } from './world';

type ToolsProps = { tools: readonly Omit<ComponentProps<typeof Tool>, 'ink'>[]; ink: string; bottom: number };

/** What one can do besides moving cards, in a row above the system's bar. */
export function Tools({ tools, ink, bottom }: ToolsProps) {
  return (
    <View pointerEvents="box-none" style={[styles.row, { bottom }]}>
      {tools.map((tool) => (
        <Tool key={tool.label} ink={ink} {...tool} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, height: TOOLS, flexDirection: 'row', justifyContent: 'center', gap: space.sm },
});
