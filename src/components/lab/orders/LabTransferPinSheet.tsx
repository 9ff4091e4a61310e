import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { FormSheet } from '@/ui/sheets/FormSheet';

interface LabTransferPinSheetProps {
  onClaimed: () => Promise<void>;
  onClose: () => void;
}

/** Pulls an order that was routed from elsewhere into this laboratory's queue. */
export const LabTransferPinSheet = ({ onClaimed, onClose }: LabTransferPinSheetProps) => (
  <FormSheet
    visible
    onClose={onClose}
    title="Claim Spoke / Walk-In Order"
    intro="Claim a split send-out or walk-in lab order routed via a spoke facility or patient Transfer PIN."
    fields={[
      {
        name: 'code',
        label: 'Order / Requisition Code',
        placeholder: 'e.g. LAB-2026-0041 or Order ID',
        autoCapitalize: 'characters',
      },
      {
        name: 'pin',
        label: 'Transfer PIN',
        placeholder: '6-digit Transfer PIN',
        keyboardType: 'number-pad',
        secureTextEntry: true,
        autoComplete: 'off',
      },
    ]}
    check={({ pin }) => !pin.trim() && 'Enter the 6-digit Transfer PIN from the spoke facility or patient slip.'}
    send={({ code, pin }) =>
      laboratoryApi.claimWalkIn({ orderCode: code.trim() || undefined, transferPin: pin.trim() })
    }
    submit="Claim Order to Lab Queue"
    ok={(answer) => `Order ${firstStr(fieldsOf(answer).orderId) ?? ''} claimed to your laboratory!`}
    fail="Invalid order code or transfer PIN"
    buzz="success"
    refresh={onClaimed}
  />
);
