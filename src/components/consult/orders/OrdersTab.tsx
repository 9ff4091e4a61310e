import { Button, type ButtonVariant } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';

import type { Workspace } from '../workspace/useWorkspace';
import { ConsultOrdersListSection } from './ConsultOrdersListSection';
import { OrderCard } from './OrderCard';
import { namesOf, type OrderRow } from './orders';

/** What has been ordered in this consultation, and the ways to order more. */
export function OrdersTab({ workspace }: { workspace: Workspace }) {
  const { consult, clinician, radiologyOrders, radiologyResults, sheets, steps, orderRapidTests } = workspace;
  const { rx, labs } = workspace.orders;
  return (
    <Columns>
      <Column>
        {rx.length > 0 && (
          <Section title={`Prescriptions (${rx.length})`}>
            {rx.map((row, place) => (
              <OrderCard
                key={place}
                title={`💊 ${namesOf(row) || 'Prescription'}`}
                status={row.status}
                lines={[row.date, ...furtherMedications(row)]}
              />
            ))}
          </Section>
        )}
        {labs.length > 0 && (
          <Section title={`Lab orders (${labs.length})`}>
            {labs.map((row, place) => (
              <OrderCard
                key={place}
                title={`🧪 ${namesOf(row) || 'Lab order'}`}
                status={row.status}
                lines={[row.date]}
              />
            ))}
          </Section>
        )}
        <ConsultOrdersListSection
          ordersLoading={workspace.areOrdersAwaited}
          onRetry={workspace.haveOrdersFailed ? workspace.reloadConsultOrders : undefined}
          hasOtherOrders={rx.length + labs.length > 0}
          radiologyOrders={radiologyOrders}
          radiologyResults={radiologyResults}
          onReviewRadResult={(report) => sheets.stage({ report })}
          onQuickAcknowledgeRad={steps.onQuickAcknowledgeRad}
          isAcknowledging={steps.isAcknowledging}
        />
      </Column>
      {clinician.canRx && !consult.isDone && (
        <Column>
          <ConsultOrdersActionCards
            onPrescribe={() => sheets.open('prescribe')}
            onOrderLabs={() => sheets.open('labOrder')}
            onOrderPoct={orderRapidTests}
            onOrderRadiology={() => sheets.open('radiologyOrder')}
          />
        </Column>
      )}
    </Columns>
  );
}

const furtherMedications = ({ items }: OrderRow): string[] =>
  items
    .slice(1)
    .map(({ name, dosage, frequency }) => ['·', name, dosage && `— ${dosage}`, frequency].filter(Boolean).join(' '));

type OrderActions = Record<'onPrescribe' | 'onOrderLabs' | 'onOrderPoct' | 'onOrderRadiology', () => void>;

const ORDER_KINDS: { title: string; note: string; verb: string; variant: ButtonVariant; does: keyof OrderActions }[] = [
  {
    title: 'Prescription',
    note: 'Build a prescription and optionally route it to a pharmacy.',
    verb: 'e-Prescribe',
    variant: 'primary',
    does: 'onPrescribe',
  },
  {
    title: 'Lab order',
    note: 'Request laboratory tests for this patient.',
    verb: 'Order labs',
    variant: 'outline',
    does: 'onOrderLabs',
  },
  {
    title: 'Rapid diagnostic tests (10-Min POCT)',
    note: "Order on-site rapid tests (Malaria RDT, Blood Glucose, Urinalysis) performed right at the patient's care station.",
    verb: '⚡ Order Rapid Tests',
    variant: 'secondary',
    does: 'onOrderPoct',
  },
  {
    title: 'Radiology & Imaging Order',
    note: 'Order X-Ray, Ultrasound, CT, or MRI scans with contrast & safety screening.',
    verb: '🩻 Order Radiology',
    variant: 'outline',
    does: 'onOrderRadiology',
  },
];

const ConsultOrdersActionCards = (actions: OrderActions) => (
  <Stack>
    {ORDER_KINDS.map(({ title, note, verb, variant, does }) => (
      <Card key={title} gap="md">
        <CardHead title={title} caption={note} />
        <Button label={verb} variant={variant} onPress={actions[does]} />
      </Card>
    ))}
  </Stack>
);
