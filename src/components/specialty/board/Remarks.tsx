import { Fragment } from 'react';

import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

/** Muted unless it has a tone; nothing for what doesn't apply. */
export type Remark = string | { text: string; tone: Tone; strong?: boolean } | false | 0 | undefined;

/** Short facts in a line that wraps, each in its own tone. */
export function Remarks({ of }: { of: Remark[] }) {
  const remarks = of.flatMap((remark) => remark || []);
  if (!remarks.length) return null;
  return (
    <Text variant="caption" muted>
      {remarks.map((remark, place) => {
        const { text, ...look } = typeof remark === 'string' ? { text: remark, muted: true } : remark;
        return (
          <Fragment key={place}>
            {place > 0 && '  ·  '}
            <Text variant="caption" {...look}>
              {text}
            </Text>
          </Fragment>
        );
      })}
    </Text>
  );
}
