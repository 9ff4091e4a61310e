import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import { dots } from '@/core/rules/words';
import { CardHead } from '@/ui/CardHead';
import { compact } from '@/ui/sending/useFields';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';

import { isPending, whenOf, type Shift, type ShiftSubstitution } from './rota';

interface CoverSheetProps {
  shift: Shift;
  /** The requests for cover, as last read. */
  swaps?: ShiftSubstitution[];
  refresh: () => unknown;
  onClose: () => void;
}

export function CoverSheet({ shift, swaps, ...sheet }: CoverSheetProps) {
  const asked = swaps?.filter(({ shiftId }) => shiftId === shift.shiftId);
  return (
    <ReasonSheet
      {...sheet}
      visible
      thing={`cover ${shift.id}`}
      seen={() => asked?.length}
      // Once it was refused it may be asked for anew, also where nobody has seen it arrive.
      on={asked?.filter((swap) => !isPending(swap)).length ?? 0}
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
}
