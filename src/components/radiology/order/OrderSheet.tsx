import type { ReactNode } from 'react';

import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import type { OrderDesk, SheetName } from './useOrderDesk';

interface OrderSheetProps {
  desk: OrderDesk;
  name: SheetName;
  title: string;
  submit: string;
  /** The button's name while it sends. */
  sending: string;
  canSubmit?: boolean;
  onSubmit: () => void;
  children: ReactNode;
}

/** A form about the order on screen. Its fields are held by whoever draws it, and so outlive a closing. */
export function OrderSheet({
  desk,
  name,
  title,
  submit,
  sending,
  canSubmit = true,
  onSubmit,
  children,
}: OrderSheetProps) {
  const { sheet, close } = desk;
  const isBusy = desk.busy(name);
  return (
    <Sheet visible={sheet === name} onClose={close} title={title} locked={isBusy}>
      <Stack>
        {children}
        <Button label={isBusy ? sending : submit} size="lg" loading={isBusy} disabled={!canSubmit} onPress={onSubmit} />
      </Stack>
    </Sheet>
  );
}
