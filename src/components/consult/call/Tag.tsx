import { Badge } from '@/ui/Badge';
import { Dot } from '@/ui/Dot';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

import { OVER_PICTURE } from '../workspace/ConsultTimer';

/** A few words that lie on the call's picture. */
export const Tag = ({ text, tone }: { text: string; tone?: Tone }) => (
  <Badge fill={OVER_PICTURE}>
    {tone && <Dot tone={tone} />}
    <Text variant="caption" aria-live="polite">
      {text}
    </Text>
  </Badge>
);
