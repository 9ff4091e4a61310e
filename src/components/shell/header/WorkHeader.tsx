import { Stack } from '@/ui/Stack';

import { CommandHeader, type CommandHeaderProps } from './CommandHeader';
import { HeaderActions } from './HeaderActions';

export interface WorkHeaderProps extends Omit<CommandHeaderProps, 'right' | 'stats'> {
  /** By label; a figure that isn't known yet shows as a dash. */
  stats?: Record<string, string | number | undefined>;
}

/** The command header as every desk has it. */
export const WorkHeader = ({ stats = {}, ...header }: WorkHeaderProps) => (
  <Stack top="sm">
    <CommandHeader
      {...header}
      right={<HeaderActions />}
      stats={Object.entries(stats).map(([label, value]) => ({ label, value: value ?? '—' }))}
    />
  </Stack>
);
