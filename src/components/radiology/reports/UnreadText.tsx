import { Notice } from '@/ui/Notice';

import type { Report } from './useReport';

export const UnreadText = ({ report }: { report: Report }) =>
  report.isUnread && (
    <Notice
      tone="danger"
      text="The latest saved text could not be read, so the report can't be changed or released yet."
      button={{ label: 'Try again', onPress: report.reload }}
    />
  );
