import { StyleSheet, View } from 'react-native';
import { Icon } from '@/kit/controls/Icon';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import { radius } from '@/kit/look/theme';
import { SIZES, type Tool } from './hands';
import { TOOLS } from './places';

const BRUSHES: readonly { tool: Tool; icon: string; label: string; name: string }[] = [
  { tool: 'water', icon: 'water-outline', label: 'Water', name: 'Clear water' },
  { tool: 'dry', icon: 'brush-variant', label: 'Dry', name: 'Dry brush' },
  { tool: 'salt', icon: 'shaker-outline', label: 'Salt', name: 'Salt' },
];

type HandToolsProps = {
  tool: Tool;
  size: number;
  ink: string;
  canUndo: boolean;
  /** Whether there is something on the sheet: what one does with colour comes with it. */
  painted: boolean;
  /** The name of the pencil drawing. */
  sketch: string;
  onTool: (tool: Tool) => void;
  /** Takes the brush, or one of another size if the hand has it already. */
  onBrush: () => void;
  onUndo: () => void;
  onSketch: () => void;
  onSheets: () => void;
  onHang: () => void;
};

/** What the hand can take besides a colour, and what one can do with the sheet. */
export function HandTools({ tool, size, ink, canUndo, painted, sketch, ...on }: HandToolsProps) {
  const { onTool, onBrush, onUndo, onSketch, onSheets, onHang } = on;
  return (
    <View style={styles.tools}>
      <Tap
        accessibilityRole="button"
        accessibilityLabel={`${SIZES[size]} brush`}
        accessibilityState={{ selected: tool === 'colour' }}
        onPress={onBrush}
        style={[styles.tool, tool === 'colour' && { backgroundColor: `${ink}26` }]}
      >
        <View style={styles.dot}>
          <View style={{ width: 8 + 6 * size, height: 8 + 6 * size, borderRadius: 12, backgroundColor: ink }} />
        </View>
        <T variant="caption" color={ink} style={styles.word}>
          {SIZES[size]}
        </T>
      </Tap>
      {BRUSHES.filter((brush) => painted || brush.tool === 'water').map((brush) => (
        <Tap
          key={brush.tool}
          accessibilityRole="radio"
          accessibilityLabel={brush.name}
          accessibilityState={{ checked: brush.tool === tool }}
          onPress={() => onTool(brush.tool)}
          style={[styles.tool, brush.tool === tool && { backgroundColor: `${ink}26` }]}
        >
          <Sign icon={brush.icon} label={brush.label} ink={ink} />
        </Tap>
      ))}
      {(painted || canUndo) && (
        <Tap accessibilityRole="button" accessibilityLabel="Undo" disabled={!canUndo} onPress={onUndo} style={styles.tool}>
          <Sign icon="undo" label="Undo" ink={ink} />
        </Tap>
      )}
      <Tap accessibilityRole="button" accessibilityLabel={`Pencil drawing: ${sketch}`} onPress={onSketch} style={styles.tool}>
        <Sign icon="pencil-outline" label="Sketch" ink={ink} />
      </Tap>
      {painted ? (
        <Tap accessibilityRole="button" accessibilityLabel="Hang it up" onPress={onHang} style={styles.tool}>
          <Sign icon="hanger" label="Hang up" ink={ink} />
        </Tap>
      ) : (
        <Tap accessibilityRole="button" accessibilityLabel="Sheets" onPress={onSheets} style={styles.tool}>
          <Sign icon="view-grid-outline" label="Sheets" ink={ink} />
        </Tap>
      )}
    </View>
  );
}

function Sign({ icon, label, ink }: { icon: string; label: string; ink: string }) {
  return (
    <>
      <Icon name={icon} size={22} color={ink} />
      <T variant="caption" color={ink} style={styles.word}>
        {label}
      </T>
    </>
  );
}

const styles = StyleSheet.create({
  tools: { flexDirection: 'row', justifyContent: 'center', height: TOOLS, alignItems: 'flex-end' },
  tool: { flex: 1, maxWidth: 72, minHeight: 48, borderRadius: radius.md, alignItems: 'center', justifyContent: 'center' },
  dot: { height: 22, justifyContent: 'center' },
  word: { fontSize: 12, lineHeight: 16 },
});
