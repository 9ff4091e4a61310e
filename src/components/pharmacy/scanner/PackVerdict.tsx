import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Picture } from '@/ui/Picture';
import { useReturnTo } from '@/ui/screens/useReturnTo';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { MedicinePackCheck } from './answers';

interface PackVerdictProps {
  check: MedicinePackCheck;
  photoUri?: string;
  onDone: () => void;
}

/** Whether a pack may be sold over the counter. */
export function PackVerdict({ check, photoUri, onDone }: PackVerdictProps) {
  const { verdict, brand, ingredient, strength, nafdacRegNo = '—', advice } = check;
  const { heading, badge, tone } = VERDICTS[verdict];
  const isPack = verdict !== 'none';
  const isGenuine = isPack && verdict !== 'counterfeit';
  const openStation = useReturnTo('care-station');
  const connectToDoctor = () => {
    onDone();
    openStation();
  };
  return (
    <>
      <Card gap="sm" tone={tone} tinted elevation="none">
        <Text variant="heading" tone={tone}>
          {heading}
        </Text>
        <StatusBadge label={badge} tone={verdict === 'restricted' ? 'urgent' : tone} />
        {!!photoUri && <Picture uri={photoUri} label="The pack as it was photographed" />}
        {(isGenuine || !!brand) && <Text strong>{brand ?? 'Verified Medicine Pack'}</Text>}
        {isPack && (
          <Text variant="label">
            {[
              'Active Ingredient:',
              ingredient ?? (isGenuine ? 'Verified Formulation' : '—'),
              strength,
              '· NAFDAC:',
              nafdacRegNo,
            ]
              .filter(Boolean)
              .join(' ')}
          </Text>
        )}
        {!!advice && <Text>{advice}</Text>}
      </Card>
      {verdict === 'restricted' && (
        <Button
          label="🩺 Connect Patient to On-Duty Doctor (< 10 mins)"
          variant="danger"
          size="lg"
          onPress={connectToDoctor}
        />
      )}
      <Button label="📷 Scan Next Medicine" variant="outline" size="lg" onPress={onDone} />
    </>
  );
}

export const VERDICTS = {
  none: {
    title: '⚠️ No Medicine Pack Detected',
    heading: '⚠️ NO MEDICINE PACK DETECTED',
    badge: 'RESCAN PACK',
    tone: 'warning',
  },
  counterfeit: {
    title: '🔴 Flagged as Counterfeit',
    heading: '🔴 FLAGGED AS COUNTERFEIT: DO NOT SELL',
    badge: 'COUNTERFEIT FLAGGED',
    tone: 'danger',
  },
  restricted: {
    title: '🔴 Prescription Only — Blocked',
    heading: '🔴 DO NOT SELL WITHOUT Rx',
    badge: 'POM RESTRICTED',
    tone: 'danger',
  },
  cleared: {
    title: '🟢 Cleared for Counter Sale',
    heading: '🟢 SAFE FOR OTC COUNTER SALE',
    badge: 'OTC PERMITTED',
    tone: 'success',
  },
} as const;
