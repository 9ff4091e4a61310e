import { View } from 'react-native';
import { Card } from './Card';
import { SkeletonBlock, SkeletonPulse } from './Skeleton';

/** Stands in for a card with a person or thing at its top and some lines of text. */
export function SkeletonCard({ lines = 3 }: { lines?: number }) {
  return (
    <Card elevation="none">
      <SkeletonPulse style={{ gap: 10 }}>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
          <SkeletonBlock width={44} height={44} radius={22} />
          <View style={{ flex: 1, gap: 8 }}>
            <SkeletonBlock width="60%" height={14} />
            <SkeletonBlock width="40%" height={12} />
          </View>
        </View>
        {Array.from({ length: lines }, (_, index) => (
          <SkeletonBlock key={index} width={`${Math.max(10, 90 - 12 * index)}%`} height={12} />
        ))}
      </SkeletonPulse>
    </Card>
  );
}
