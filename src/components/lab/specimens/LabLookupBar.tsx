import { useRef, useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { patientNameOf, readLabOrder, type LabOrder } from '@/core/rules/lab/labOrder';
import { formatPrinterlessTubeCode } from '@/core/rules/lab/specimens';
import { firstStr } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { LabGate1Badge } from '../orders/LabGate1Badge';
import { TubePanel } from './TubePanel';

const NO_MATCH = 'No specimen matched that code';

interface LabLookupBarProps {
  labId: string;
  /** As the laboratory lists them now. */
  orders: LabOrder[] | undefined;
  onSelectMatchedOrder: (order: LabOrder) => void;
}

/** From the code on a tube to its patient, so that the two are matched before the order is opened. */
export function LabLookupBar({ labId, orders, onSelectMatchedOrder }: LabLookupBarProps) {
  const [code, setCode] = useState('');
  const [found, setFound] = useState<{ match?: Match; fault?: string }>({});
  const { run, busy } = useAction();
  // Each look-up is one of its own: a stalled one holds back neither the next tube nor another try.
  const latest = useRef(0);
  const [underWay, setUnderWay] = useState(0);
  const wanted = code.trim();

  const lookUp = () => {
    if (!wanted) return;
    const turn = ++latest.current;
    const isLatest = () => latest.current === turn;
    setUnderWay(turn);
    // The former tube's patient must not stand under this tube's code.
    setFound({});
    void run(turn, async () => readMatch(await laboratoryApi.lookupSpecimen(labId, wanted)), {
      fail: NO_MATCH,
      then: (match) => {
        if (!isLatest()) return;
        haptic.success();
        setFound({ match });
      },
      say: (fault) => {
        if (!isLatest()) return;
        toast.error(fault);
        setFound({ fault });
      },
    });
  };
  const edit = (text: string) => {
    setCode(text);
    if (text.trim()) return;
    latest.current++;
    setFound({});
  };

  const { match, fault } = found;
  const order = match && newest(match.order, orders);
  return (
    <Card gap="sm">
      <Text variant="label" aria-hidden>
        Quick Tube / Code Lookup
      </Text>
      <Row align="start">
        <Stack grow>
          <Input
            aria-label="Quick Tube / Code Lookup"
            placeholder="014-AK, #014-AK-E, X1-01-AK-E..."
            autoCapitalize="characters"
            autoCorrect={false}
            returnKeyType="search"
            value={code}
            onChangeText={edit}
            onSubmitEditing={lookUp}
            error={fault}
          />
        </Stack>
        <Stack>
          <Button label={busy(underWay) ? 'Looking…' : 'Lookup'} disabled={!wanted} onPress={lookUp} />
        </Stack>
      </Row>
      {match && order && (
        <>
          <TubePanel
            code={match.code}
            pills={[match.checkPair && `PAIR: ${match.checkPair}`]}
            lines={[
              `2-Factor Match: ${match.patientName}`,
              match.accession && `Accession: ${match.accession}`,
              match.tests && `Tests: ${match.tests}`,
            ]}
          />
          <LabGate1Badge order={order} />
          <Button label="Open Order" size="sm" onPress={() => onSelectMatchedOrder(order)} />
        </>
      )}
    </Card>
  );
}

/** A match stays on show after its order was paid for, and must not lead to a second payment. */
function newest(matched: LabOrder, orders: LabOrder[] = []): LabOrder {
  const listed = orders.find(({ id }) => id && id === matched.id);
  return listed && (listed.entityVersion ?? 0) >= (matched.entityVersion ?? 0) ? listed : matched;
}

type Match = ReturnType<typeof readMatch>;

/** The tube's own card wins over its order: an order can have several tubes. */
function readMatch(answer: unknown) {
  if (!isRecord(answer)) throw new Error(NO_MATCH);
  const order = readLabOrder(answer);
  const card = fieldsOf(answer.twoFactorMatchCard);
  const accession = firstStr(card.specimenNumber, order.accession);
  return {
    order,
    code: formatPrinterlessTubeCode(firstStr(card.handwrittenCode, answer.handwrittenCode)) || (accession ?? order.id),
    accession,
    checkPair: firstStr(card.checkPair, order.checkPair),
    patientName: firstStr(card.patientName) ?? patientNameOf(order),
    tests: firstStr(card.tests),
  };
}
