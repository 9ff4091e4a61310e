import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { inCapitals, MODALITIES } from '@/core/rules/choices';
import { naira } from '@/core/rules/money';
import { firstStr } from '@/core/rules/words';
import { authStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Choices, SeveralChoices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { FailedPart } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';
import { useKept } from '@/ui/sending/useKept';

import { useStudies } from '../catalog/useStudies';
import { orderHref } from '../order/radiologyOrder';
import { BLANK_SWITCHES, BLANK_TEXTS, newOrderOf, unreadableIn } from './newOrder';

const PRIORITIES = inCapitals(['routine', 'urgent', 'stat']);
const NO_STUDIES: string[] = [];
const BLANK = JSON.stringify([BLANK_TEXTS, BLANK_SWITCHES, NO_STUDIES]);
const CUSTOM_MODALITIES = MODALITIES.slice(0, 4);

/** An order for somebody who comes to the centre's desk without one. */
export function NewRadiologyOrderScreen() {
  const facilityId = useFacilityId();
  const catalogue = useStudies(facilityId);
  const studies = (catalogue.data ?? []).filter(({ id }) => id);
  const [turn, setTurn] = useKept('new scan order', 0);
  const subject = `new scan order ${turn}`;
  const { fields, bind, bindChoice, send, attempt } = useDraftFields(subject, BLANK_TEXTS);
  const [switches, setSwitches] = useKept(`${subject} checks`, BLANK_SWITCHES);
  const [studyIds, setStudyIds] = useKept(`${subject} studies`, NO_STUDIES);
  const chosen = studies.filter(({ id }) => studyIds.includes(id));
  const [isBegun, setBegun] = useState(() => JSON.stringify([fields, switches, studyIds]) !== BLANK);
  const { run, busy } = useAction();
  // The next patient's order may have been begun by the time that this one is answered.
  const startOver = () => {
    setTurn((now) => (now === turn ? turn + 1 : now));
    setBegun(false);
  };
  // Whoever leaves the form gives it up, or the next patient would have this one's findings. Only what may have been created
  // is there again, and what was typed when the session ended.
  const leave = useEffectEvent(() => {
    if (authStore.getState().user && !attempt.isOpen() && !attempt.isSending()) startOver();
  });
  useEffect(() => () => leave(), []);

  const toggle = (name: keyof typeof switches) => ({
    isOn: switches[name],
    onChange: (isOn: boolean) => setSwitches({ ...switches, [name]: isOn }),
  });

  const create = () => {
    const order = newOrderOf(fields, switches, chosen);
    const sendOrder = async () => {
      const answer = await send(() => radiologyStaffApi.createOrder(facilityId, order));
      startOver();
      return answer;
    };
    void run('create', sendOrder, {
      check: () =>
        (!facilityId && 'Facility context required') ||
        (!order.patientName && 'Patient name is required') ||
        // What was typed before may be there again sooner than the catalogue, and would go out without its studies.
        (studyIds.length > 0 &&
          !catalogue.data &&
          'The chosen studies are not there yet. Press again once they are.') ||
        (!order.studies.length && 'Select at least one study from catalog or enter a custom study') ||
        unreadableIn(fields, switches),
      ok: 'Radiology order created',
      fail: 'Could not create radiology order',
      buzz: 'success',
      about: order.patientName,
      leave: openCreated,
    });
  };

  return (
    <Screen
      scroll
      locked={busy()}
      gap="lg"
      title="New Scan Order"
      subtitle="Intake, clinical safety & referral"
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      {isBegun && (
        <Notice
          tone="warning"
          text={`An order for ${fields.patientName.trim() || 'a patient'} was begun here`}
          note="Nothing says so far that it has been created."
          button={{ label: 'Start another order', disabled: busy(), onPress: startOver }}
        />
      )}
      <Columns>
        <Column>
          <Card title="Patient & Urgency" gap="md">
            <Input label="Patient Name *" placeholder="Full name" autoCapitalize="words" {...bind('patientName')} />
            <Input
              label="Patient Phone (optional)"
              placeholder="+23480…"
              keyboardType="phone-pad"
              {...bind('patientPhone')}
            />
            <Choices label="Priority" options={PRIORITIES} {...bindChoice('priority')} />
            <Input
              label="Clinical Indication"
              placeholder="Reason for scan / provisional diagnosis"
              multiline
              {...bind('indication')}
            />
          </Card>
          <Card title="Select Studies" gap="md">
            {studies.length ? (
              <SeveralChoices
                label="Studies of the catalogue"
                hideLabel
                options={studies.map(({ id, name, price }) => ({
                  value: id,
                  label: price > 0 ? `${name} (${naira(price)})` : name,
                }))}
                value={studyIds}
                onChange={setStudyIds}
              />
            ) : (
              <>
                {catalogue.error && (
                  <FailedPart
                    title="Could not load the catalog"
                    note={catalogue.error.message}
                    onRetry={catalogue.refresh}
                  />
                )}
                <Caption text="No catalog studies yet — enter a custom study below." />
              </>
            )}
            <Caption
              tone="warning"
              text={
                !!catalogue.data && chosen.length < studyIds.length && 'A chosen study is no longer in the catalogue.'
              }
            />
            <Input
              label="Custom Study Name (optional)"
              placeholder="e.g. Obstetric Ultrasound"
              {...bind('customName')}
            />
            {!!fields.customName.trim() && (
              <>
                <Choices label="Modality" hideLabel options={CUSTOM_MODALITIES} {...bindChoice('customModality')} />
                <Input label="Custom Price (₦)" placeholder="10000" keyboardType="numeric" {...bind('customPrice')} />
              </>
            )}
          </Card>
        </Column>
        <Column>
          <Card title="Pre-Scan Clinical Safety" gap="md">
            <SwitchRow title="Contrast Required" {...toggle('contrastRequired')} />
            <SwitchRow title="LMP / Pregnancy Status Checked" {...toggle('pregnancyChecked')} />
            {switches.pregnancyChecked && (
              <Input label="LMP Date (YYYY-MM-DD, optional)" placeholder="2026-10-12" {...bind('lmpDate')} />
            )}
            <SwitchRow title="Contrast Allergy Screened" {...toggle('contrastAllergyChecked')} />
            {switches.contrastAllergyChecked && (
              <Input
                label="Allergy Details (if any)"
                placeholder="None or describe reaction"
                {...bind('allergyDetails')}
              />
            )}
            {switches.contrastRequired && (
              <Row equal>
                <Input label="Creatinine (mg/dL)" placeholder="0.9" keyboardType="numeric" {...bind('creatinine')} />
                <Input label="eGFR" placeholder="90" keyboardType="numeric" {...bind('egfr')} />
              </Row>
            )}
            <SwitchRow title="Informed Consent Obtained" {...toggle('consentObtained')} />
          </Card>
          <Card title="Referring Doctor (optional)" gap="md">
            <Input label="Doctor Name" placeholder="e.g. Dr. Bello" autoCapitalize="words" {...bind('doctorName')} />
            <Input label="Referring Clinic / Hospital" placeholder="Clinic name" {...bind('clinic')} />
            <Row equal>
              <Input label="Phone" placeholder="+234…" keyboardType="phone-pad" {...bind('doctorPhone')} />
              <Input label="Commission (%)" placeholder="10" keyboardType="numeric" {...bind('commission')} />
            </Row>
          </Card>
        </Column>
      </Columns>
      <Button label={busy() ? 'Creating…' : 'Create Radiology Order'} size="lg" loading={busy()} onPress={create} />
    </Screen>
  );
}

function openCreated(answer: unknown): void {
  const { orderId, id } = fieldsOf(answer);
  const created = firstStr(orderId, id);
  if (created) router.replace(orderHref(created));
  else goBackOr('/(tabs)/imaging');
}
