import { useEffect, useEffectEvent, useState } from 'react';

import type { OrderSheetProps } from '../orders/sheetProps';
import { LabCriticalReadBackSheet, type CriticalValue } from './LabCriticalReadBackSheet';
import { isSame, type DueReadBacks as Due } from './useDueReadBacks';

interface DueReadBacksProps extends OrderSheetProps {
  due: Due;
}

/** The read-back of each critical value that is due, one after the other. One that is closed without it stays due. */
export function DueReadBacks({ order, labId, due, refresh, onClose }: DueReadBacksProps) {
  const [passed, setPassed] = useState<CriticalValue[]>([]);
  const value = due.of(order).find((one) => !passed.some((other) => isSame(one, other)));
  const end = useEffectEvent(onClose);
  const isOver = !value;
  useEffect(() => {
    if (isOver) end();
  }, [isOver]);

  return (
    value && (
      <LabCriticalReadBackSheet
        key={`${value.testName} ${value.value}`}
        order={order}
        labId={labId}
        resultId={due.resultIdOf(order)}
        defaults={value}
        onSent={() => due.drop(order, value)}
        refresh={refresh}
        onClose={() => setPassed((now) => [...now, value])}
      />
    )
  );
}
