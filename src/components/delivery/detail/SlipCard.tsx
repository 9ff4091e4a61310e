import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { share } from '@/ui/share';

import { type BlindedParcelSlip, MARKER_INSTRUCTION } from '../slip';

export const SlipCard = ({ slip }: { slip: BlindedParcelSlip }) => (
  <Card title="Blinded Parcel Label (Print or Marker)" gap="md">
    <Facts
      facts={[
        ['Order / Waybill #', slip.orderLabel],
        ['Parcel Label', slip.blindedDescription],
        ['Deliver To', slip.deliverTo],
        ['Address', slip.destinationAddressLine],
      ]}
    />
    <Caption text={MARKER_INSTRUCTION} />
    <Button
      label="Share / AirPrint Parcel Slip"
      variant="outline"
      size="sm"
      onPress={() => share({ title: slip.title, message: slip.text }).catch(() => {})}
    />
  </Card>
);
