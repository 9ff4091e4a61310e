import type { ReactNode } from 'react';

import { Button } from '../Button';
import { Stack } from '../Stack';
import { Text } from '../Text';
import { Sheet } from './Sheet';

interface ConfirmSheetProps {
  visible: boolean;
  title: string;
  text?: string;
  /** What the button does, such as "Cancel booking": never "OK". */
  verb: string;
  cancel?: string;
  /** It can't be taken back. */
  danger?: boolean;
  /** What was confirmed is under way. */
  busy?: boolean;
  /** The owner closes the sheet: at once, or when what it sends has worked. */
  onConfirm: () => void;
  onClose: () => void;
  children?: ReactNode;
}

/** "Are you sure?", in place of the system's dialog. */
export function ConfirmSheet(props: ConfirmSheetProps) {
  const { visible, title, text, verb, cancel = 'Cancel', danger, busy = false, onConfirm, onClose, children } = props;
  return (
    <Sheet visible={visible} onClose={onClose} title={title} locked={busy}>
      <Stack>
        {!!text && <Text muted>{text}</Text>}
        {children}
        <Button label={verb} variant={danger ? 'danger' : 'primary'} loading={busy} onPress={onConfirm} />
        <Button label={cancel} variant="ghost" disabled={busy} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
