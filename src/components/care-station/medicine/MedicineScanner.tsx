import { router } from 'expo-router';

import { intakeApi } from '@/core/api/endpoints/intake';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Row } from '@/ui/Row';
import { compact } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { handleSendToDoctor } from '../handoff/toDoctor';
import { useBusy, useStation, useStationState } from '../station/station';
import {
  badgeOf,
  licenceClassOf,
  readNafdacCheck,
  verdictOf,
  type MedicineCheck,
  type NafdacCheckResult,
} from './nafdacCheck';

/** For a patient who has come for a medicine: may they have it without a doctor? */
export function MedicineScanner() {
  const { set, act } = useStation();
  const { nafdacRegNo, drugName, hasActiveLinkedRx, result } = useStationState((state) => state.medicine);
  const role = useAuthStore(({ user }) => user?.role);
  const isChecking = useBusy('medicine');
  const change = (changed: Partial<MedicineCheck>) =>
    set(({ medicine }) => ({ medicine: { ...medicine, ...changed } }));
  // A verdict is about the medicine that was asked for: it never stands beside another one's name.
  const name = (typed: Pick<MedicineCheck, 'nafdacRegNo'> | Pick<MedicineCheck, 'drugName'>) =>
    change({ ...typed, result: undefined });
  const conclude = (answer: NafdacCheckResult) =>
    set(({ medicine }) =>
      medicine.drugName === drugName && medicine.nafdacRegNo === nafdacRegNo
        ? { medicine: { ...medicine, result: answer } }
        : {},
    );

  const handleRunMetaScan = () => {
    const drug = drugName.trim() || nafdacRegNo.trim();
    const asked = { ...compact({ nafdacRegNo, drugName }), hasActiveLinkedRx };
    const check = async () =>
      readNafdacCheck(await intakeApi.verifyNafdac({ ...asked, facilityLicenceClass: licenceClassOf(role) }));
    void act('medicine', check, {
      check: () => !drug && 'Enter a medicine name or NAFDAC registration number, or open the live camera scanner.',
      ok: (answer) => verdictOf(answer, drug, hasActiveLinkedRx),
      fail: 'Scan analysis failed',
      buzz: 'success',
      then: conclude,
    });
  };

  return (
    <Stack>
      <Button
        label="📷 Open Live Camera to Scan Medicine or Test"
        variant="outline"
        onPress={() => router.push('/(tabs)/scan')}
      />
      <Caption text="Or look up a medicine by name or NAFDAC registration number:" />
      <Row equal={220} gap="md">
        <Input
          label="NAFDAC Reg No (optional)"
          placeholder="e.g. A4-0192, 04-1928"
          autoCorrect={false}
          value={nafdacRegNo}
          onChangeText={(text) => name({ nafdacRegNo: text })}
        />
        <Input
          label="Drug Name / Strength"
          placeholder="e.g. Coartem 20/120mg"
          value={drugName}
          onChangeText={(text) => name({ drugName: text })}
        />
      </Row>
      <SwitchRow
        title="Active Physician e-Rx Linked"
        note="Unlocks POM counter dispensing per PCN regulation"
        isOn={hasActiveLinkedRx}
        onChange={(isOn) => change({ hasActiveLinkedRx: isOn })}
      />
      <Button
        label={isChecking ? 'Checking Medicine...' : 'Verify Medicine & Counter Gate'}
        loading={isChecking}
        onPress={handleRunMetaScan}
      />
      {result && <CheckResult result={result} hasRx={hasActiveLinkedRx} />}
    </Stack>
  );
}

function CheckResult({ result, hasRx }: { result: NafdacCheckResult; hasRx: boolean }) {
  const station = useStation();
  const isSending = useBusy('send');
  const badge = badgeOf(result, hasRx);
  const isRefused = badge.tone === 'urgent';
  const { title, nafdacRegNo, authenticityStatus, statusBanner, findings } = result;
  return (
    <Card tone={badge.tone === 'success' ? 'success' : 'danger'} elevation="none" gap="sm">
      <CardHead title={title}>
        <StatusBadge {...badge} />
      </CardHead>
      {!!nafdacRegNo && (
        <Text variant="caption">
          NAFDAC Reg No:{' '}
          <Text variant="caption" strong>
            {nafdacRegNo}
          </Text>
          {!!authenticityStatus && ` (${authenticityStatus})`}
        </Text>
      )}
      <Caption text={statusBanner} />
      {findings.map((line) => (
        <Text key={line} variant="caption">
          {line}
        </Text>
      ))}
      {isRefused && (
        <Button
          label="🚨 Escalate to Telehealth Physician"
          variant="danger"
          loading={isSending}
          onPress={() => handleSendToDoctor(station, { toTerminal: false })}
        />
      )}
    </Card>
  );
}
