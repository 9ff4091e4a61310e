import { Card } from '@/ui/Card';
import { Gradient } from '@/ui/Gradient';
import { Text } from '@/ui/Text';
import { type GradientName, resolveGradient, useTheme } from '@/ui/theme';

interface GradientMetricProps {
  label: string;
  value: string | number;
  hint?: string;
  grad: GradientName;
  onPress?: () => void;
}

export function GradientMetric({ label, value, hint, grad, onPress }: GradientMetricProps) {
  const { mode, fontFamily } = useTheme();
  return (
    <Card onPress={onPress} padded={false} elevation="md" radius={22} style={{ overflow: 'hidden', borderWidth: 0 }}>
      <Gradient colors={resolveGradient(grad, mode)} radius={22} style={{ flexGrow: 1, minHeight: 104, padding: 16 }}>
        <Text color="#fff" style={{ fontFamily: fontFamily.extrabold, fontSize: 28, lineHeight: 32 }}>
          {value}
        </Text>
        <Text variant="label" color="rgba(255, 255, 255, 0.92)" style={{ marginTop: 6 }}>
          {label}
        </Text>
        {!!hint && (
          <Text variant="caption" color="rgba(255, 255, 255, 0.72)" style={{ marginTop: 2 }}>
            {hint}
          </Text>
        )}
      </Gradient>
    </Card>
  );
}
