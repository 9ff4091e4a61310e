import { Text } from '@/ui/Text';

export const Bullets = ({ lines }: { lines: string[] }) =>
  lines.map((line, place) => <Text key={place}>• {line}</Text>);
