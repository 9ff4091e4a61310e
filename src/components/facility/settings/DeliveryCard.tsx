import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';

import { useInstantSetting } from './useInstantSetting';

interface DeliveryCardProps {
  facilityId: string;
  stored: boolean;
  onSaved: (isOn: boolean) => void;
  refresh: () => unknown;
}

export function DeliveryCard({ facilityId, stored, onSaved, refresh }: DeliveryCardProps) {
  const { shown, isSaving, save } = useInstantSetting(stored);
  const toggle = (deliveryEnabled: boolean) =>
    save(deliveryEnabled, () => facilityProfileApi.update(facilityId, { deliveryEnabled }), {
      ok: deliveryEnabled ? 'Delivery & Fez pickup enabled for this shop' : 'Delivery fulfillment paused for this shop',
      fail: 'Could not update delivery setting',
      then: () => onSaved(deliveryEnabled),
      refresh,
    });
  return (
    <Card rows>
      <SwitchRow
        title="🚚 Delivery & Courier Pickup Capacity"
        note="Toggle whether patients can place delivery orders here. Fez riders accept handwritten Order # on opaque sealed bags — no sticker printer needed."
        isOn={shown}
        disabled={isSaving}
        onChange={toggle}
      />
    </Card>
  );
}
