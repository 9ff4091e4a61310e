import { useState } from 'react';

import { useCamera } from '@/components/shared/useCamera';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { posApi } from '@/core/api/endpoints/pos';
import { getErrorMessage, leavesOpen } from '@/core/api/errors';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { toast } from '@/ui/toast';

import { faultOf, importRowsOf, NO_BILL, readBill } from './bill';
import { BillCamera } from './BillCamera';
import { BillReview } from './BillReview';
import { type BillOfSupplyUpload, pastedBill, pickBillFile, pickBillPhoto, snapBill } from './upload';

/** From a supplier's bill to stock: capture it, check what the server read, import it. */
export function BillIntake({ facilityId, onImported }: { facilityId: string; onImported: () => Promise<void> }) {
  const [shown, setShown] = useState<'sheet' | 'camera'>();
  const [notes, setNotes] = useKept('bill of supply notes', '');
  const [bill, setBill, sendBill, { moveOn }] = useDraft('bill of supply', NO_BILL);
  // Sent without an answer: put right and sent anew, all of it could go into stock twice.
  const [isLost, setLost] = useKept('bill of supply lost', false);
  const camera = useCamera();
  const { run, busy } = useAction({ exclusive: true });
  const isLocked = busy('import');

  const parse = (source: string, capture: Capture, failed?: string) =>
    run(source, () => parseBill(facilityId, capture(notes.trim() || undefined), failed), {
      ok: (read) => read && `Extracted ${read.items.length} item(s)`,
      fail: 'Could not parse Bill of Supply',
      then: (read) => {
        if (!read) return;
        setBill(read);
        setLost(false);
        setShown('sheet');
      },
    });
  const importBill = () => {
    const rows = importRowsOf(bill);
    const send = async () => {
      try {
        await sendBill(() => posApi.bulkImportInventory(rows));
      } catch (failure) {
        setLost(leavesOpen(failure));
        throw failure;
      }
      setLost(false);
      // Read along with the next bill, they would bring this one's items in again.
      setNotes((now) => (now === notes ? '' : now));
    };
    void run('import', send, {
      check: () => faultOf(bill),
      ok: `Imported ${rows.length} item(s) into inventory`,
      fail: 'Bulk import failed',
      refresh: onImported,
      then: () => setShown(undefined),
    });
  };
  const discard = () => {
    setBill(NO_BILL);
    setLost(false);
  };
  const discardImported = () => {
    discard();
    setNotes('');
    // An equal bill is another delivery from now on.
    moveOn();
  };
  const close = () => {
    if (!isLost) discard();
    setShown(undefined);
  };
  const openCamera = async () => {
    if (await camera.ask()) setShown('camera');
    else toast.error('Camera permission is required to snap a waybill');
  };
  const source = (name: string) => ({ variant: 'outline' as const, loading: busy(name), disabled: busy() });

  return (
    <>
      <Button label="📄 Bill of Supply / Waybill Snap" variant="outline" size="sm" onPress={() => setShown('sheet')} />
      <Sheet visible={shown === 'sheet'} title="Bill of Supply / Waybill Intake" locked={isLocked} onClose={close}>
        <Stack>
          <Caption text="Capture full-screen or upload a supplier bill photo, PDF, or CSV to extract items into inventory." />
          <Button label="📷 Full-Screen Camera" disabled={busy()} onPress={openCamera} />
          <Row equal>
            <Button
              label="🖼️ Photo Library"
              {...source('photo')}
              onPress={() => parse('photo', pickBillPhoto, 'Could not pick waybill photo')}
            />
            <Button
              label="📎 Upload File"
              {...source('file')}
              onPress={() => parse('file', pickBillFile, 'Could not pick waybill file')}
            />
          </Row>
          <Input
            label="Waybill / CSV notes (optional)"
            placeholder="Paste invoice text or notes..."
            multiline
            value={notes}
            onChangeText={setNotes}
          />
          {!!notes.trim() && (
            <Button label="Parse Pasted Notes" {...source('notes')} onPress={() => parse('notes', pastedBill)} />
          )}
          {bill.items.length > 0 && (
            <>
              {isLost ? (
                <Notice
                  tone="warning"
                  text="No answer came: these items may be in stock already"
                  note="Sent again as they are, they are imported once. Close this to look at the stock first."
                  button={{ label: 'They are in stock: discard', disabled: busy(), onPress: discardImported }}
                />
              ) : (
                <BillReview bill={bill} onChange={setBill} />
              )}
              <Button
                label={`Import ${bill.items.length} Item(s)`}
                loading={busy('import')}
                disabled={busy()}
                onPress={importBill}
              />
            </>
          )}
        </Stack>
      </Sheet>
      {shown === 'camera' && (
        <BillCamera
          busy={busy()}
          onSnap={(shutter) => parse('camera', (typed) => snapBill(shutter, typed), 'Camera capture failed')}
          onClose={() => setShown('sheet')}
        />
      )}
    </>
  );
}

type Capture = (notes?: string) => Promise<BillOfSupplyUpload | undefined>;

async function parseBill(facilityId: string, captured: ReturnType<Capture>, failed?: string) {
  const upload = await captured.catch((failure: unknown) =>
    Promise.reject(new Error(getErrorMessage(failure, failed))),
  );
  return upload && readBill(await pharmacyApi.parseBillOfSupply(facilityId, upload));
}
