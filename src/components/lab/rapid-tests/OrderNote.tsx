import { Text } from '@/ui/Text';

export const OrderNote = ({ note }: { note?: string }) =>
  !!note && <Text variant="caption" style={{ fontStyle: 'italic' }}>{`“${note}”`}</Text>;
