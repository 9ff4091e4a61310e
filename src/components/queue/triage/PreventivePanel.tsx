import { useWindowDimensions } from 'react-native';

import { preventiveStaffApi } from '@/core/api/endpoints/preventiveCare';
import { fieldsOf, listOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { countOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Skeleton } from '@/ui/Skeleton';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

const SHOWN = 4;

/** How the patient stands on screenings and immunisations, as the server judges it. */
export function PreventivePanel({ patientId = null }: { patientId?: string | null }) {
  const { data, error, loading, reload } = useLoad(patientId, () => loadStatus(patientId ?? ''), { on: 'open' });
  const { fontScale } = useWindowDimensions();
  if (loading) return <Skeleton height={88} />;
  if (error) {
    return (
      <Notice
        tone="warning"
        text="Preventive care unavailable"
        note="Screening and immunization status could not be loaded."
        button={{ label: 'Retry', onPress: () => void reload() }}
      />
    );
  }
  if (!data?.total) return null;
  const { done, due, overdue, pending } = data;
  return (
    <Card gap="sm">
      <CardHead title="Preventive care" isHeading>
        <Row gap="xs" wrap>
          <StatusBadge label={`${done} done`} tone="primary" />
          <StatusBadge label={`${due} due`} tone="warning" />
          {overdue > 0 && <StatusBadge label={`${overdue} overdue`} tone="danger" />}
        </Row>
      </CardHead>
      {/* One line of enlarged text would end before "overdue". */}
      <Bullets lines={pending.slice(0, SHOWN)} variant="caption" numberOfLines={fontScale > 1 ? undefined : 1} />
      {pending.length > SHOWN && <Caption text={`+${pending.length - SHOWN} more pending`} />}
      {!pending.length && <Text variant="caption">All preventive actions up to date 🎉</Text>}
    </Card>
  );
}

async function loadStatus(patientId: string) {
  const { summary, overdue, due } = fieldsOf(await preventiveStaffApi.status(patientId));
  const count = (name: string) => countOf(fieldsOf(summary)[name]);
  return {
    total: count('total'),
    done: count('done'),
    due: count('due'),
    overdue: count('overdue'),
    pending: [...actionsOf(overdue).map((action) => `${action} — overdue`), ...actionsOf(due)],
  };
}

const actionsOf = (list: unknown): string[] =>
  listOf(list).flatMap((item) => {
    const [type, frequency] = [firstStr(fieldsOf(item).type), firstStr(fieldsOf(item).frequency)];
    return type && frequency ? `${type} (${frequency})` : (type ?? []);
  });
