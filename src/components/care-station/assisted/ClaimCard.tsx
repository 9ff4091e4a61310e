import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';

import { handleClaimHandoffCode } from '../lookup/claimHandoff';
import { useBusy, useStation, useStationState } from '../station/station';

export function ClaimCard() {
  const station = useStation();
  const code = useStationState((state) => state.claimCode);
  const isClaiming = useBusy('claim');
  return (
    <Card title="Resume via 6-Character Handoff Code" gap="md">
      <Caption text="Have a patient handoff code from front desk or another bay? Enter it to resume their session here." />
      <Input
        label="6-Character Code"
        placeholder="K7M2QX"
        autoCapitalize="characters"
        autoCorrect={false}
        value={code}
        onChangeText={(typed) => station.set({ claimCode: typed.toUpperCase() })}
      />
      <Button
        label="Claim"
        variant="outline"
        loading={isClaiming}
        onPress={() => void handleClaimHandoffCode(station)}
      />
    </Card>
  );
}
