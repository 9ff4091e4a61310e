import { router } from 'expo-router';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { orderHref } from '../order/radiologyOrder';

interface ClaimWalkInSheetProps {
  visible: boolean;
  onClaimed: () => Promise<void>;
  onClose: () => void;
}

export const ClaimWalkInSheet = ({ visible, onClaimed, onClose }: ClaimWalkInSheetProps) => (
  <FormSheet
    visible={visible}
    onClose={onClose}
    draft="imaging claim"
    title="Claim Walk-In Order"
    intro="Enter the patient's radiology order code (optional) and 6-digit Transfer PIN to claim the scan order into your center."
    fields={[
      { name: 'code', label: 'Order Code (optional)', placeholder: 'RAD-...', autoCapitalize: 'characters' },
      {
        name: 'pin',
        label: 'Transfer PIN *',
        placeholder: '6-digit PIN',
        keyboardType: 'number-pad',
        autoComplete: 'one-time-code',
      },
    ]}
    check={({ pin }) => !pin.trim() && 'Enter the patient Transfer PIN'}
    send={({ code, pin }) =>
      radiologyStaffApi.claimWalkIn({ orderCode: code.trim() || undefined, transferPin: pin.trim() })
    }
    submit="Claim Order"
    ok="Walk-in radiology order claimed"
    fail="Could not claim walk-in order"
    refresh={onClaimed}
    open={(answer) => {
      const orderId = firstStr(fieldsOf(answer).orderId);
      if (orderId) router.push(orderHref(orderId));
    }}
  />
);
