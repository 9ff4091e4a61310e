import { View } from 'react-native';

import { SkeletonCard } from '../SkeletonCard';

/** Where a list's first rows will be. */
export function LoadingList({ count = 4 }: { count?: number }) {
  return (
    <View role="progressbar" aria-label="Loading" style={{ width: '100%', gap: 12, paddingVertical: 8 }}>
      {Array.from({ length: count }, (_, index) => (
        <SkeletonCard key={index} lines={2} />
      ))}
    </View>
  );
}
