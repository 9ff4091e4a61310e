import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import { dots } from '@/core/rules/words';
import { CardHead } from '@/ui/CardHead';
import { compact } from '@/ui/sending/useFields';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';

import { whenOf, type Shift } from './rota';

interface CoverSheetProps {
  shift: Shift;
  refresh: () => unknown;
  onClose: () => void;
}

export const CoverSheet = ({ shift, ...sheet }: CoverSheetProps) => (
  <ReasonSheet
    {...sheet}
    visible
    thing={`cover ${shift.id}`}
    title="Ask for cover"
    above={
      <CardHead
        title={dots(whenOf(shift), shift.place)}
        caption="Your manager will choose a colleague to cover this shift. It stays yours until they approve."
      />
    }
    label="Reason (optional)"
    min={0}
    submit="Send request"
    send={(reason) => enterpriseSchedulingApi.requestSubstitution(shift.shiftId, compact({ reason }))}
    ok="Cover requested. A manager will choose who covers it."
    fail="Could not request cover"
  />
);
