import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { CodeCamera } from '@/components/shared/CodeCamera';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { getErrorMessage } from '@/core/api/errors';
import { useNetworkState } from '@/core/data/useNetworkState';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import type { CodeType, Shutter } from '@/platform/camera';
import { dataUrlOf } from '@/platform/photo';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Input } from '@/ui/fields/Input';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Later } from '@/ui/screens/Later';
import { Screen } from '@/ui/screens/Screen';
import { type ActionWords, useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import { PurposeCard } from './PurposeCard';
import { firstPurposeFor, type Purpose, PURPOSES, purposesFor } from './purposes';
import { checkPack, clinicalFailureMessage, faultOf, resolveCode, type ScanResult } from './resolve';
import { ResultSheet } from './ResultSheet';
import { AT_SCANNER } from './useScanDispensing';

/** One camera and one field for everything that has a code, and for checking a medicine pack. */
export function ScanScreen() {
  const role = useAuthStore(({ user }) => user?.role ?? '');
  const facilityId = useFacilityId();
  const { online } = useNetworkState();
  const offered = purposesFor(role);
  const [chosen, setChosen] = useState(firstPurposeFor(role));
  const [typed, setTyped] = useState('');
  const [waiting, setWaiting] = useState('');
  const [prescriptionId, setPrescriptionId] = useState('');
  const [result, setResult] = useState<ScanResult>();
  const shutter = useRef<Shutter>(null);
  const lookup = useLookup();
  const reset = () => {
    setResult(undefined);
    setTyped('');
  };
  const isDispensing = useAction(AT_SCANNER).busy();
  const purpose = offered.includes(chosen) ? chosen : 'smart_pack';
  const isPackCheck = purpose === 'smart_pack';
  const fault = result?.kind === 'error' ? result.text : undefined;

  const outcome = {
    ok: newsOf,
    about: 'The former scan',
    word: (failure: unknown) => clinicalFailureMessage(failure, purpose),
    say: (text: string) => setResult({ kind: 'error', text }),
    then: (found?: ScanResult) => found?.kind !== 'claimed' && setResult(found),
    open: (found?: ScanResult) => found?.kind === 'claimed' && found.id && openPrescription(found.id),
  };
  const handleCode = (text: string) => {
    // The outcome of the dispense under way would be taken for this code's.
    if (isDispensing) {
      setTyped('');
      setWaiting(text);
      return toast.info('This code waits for the dispense under way.');
    }
    const scan = { purpose, code: text.trim(), facilityId, prescriptionId: prescriptionId.trim() };
    const send = () => {
      // A hardware scanner needs an empty field for its next code.
      reset();
      return resolveCode(scan);
    };
    const say = (fault: string) => {
      outcome.say(fault);
      // A name is there again, to be put right.
      if (isPackCheck) setTyped((now) => now || text);
    };
    return (
      scan.code && lookup.run(`${purpose} ${scan.code}`, send, { ...outcome, say, check: () => faultOf(scan, online) })
    );
  };
  const takeWaiting = useEffectEvent(() => {
    setWaiting('');
    void handleCode(waiting);
  });
  const isNext = waiting !== '' && !isDispensing;
  useEffect(() => {
    if (!isNext) return;
    const turn = setTimeout(() => takeWaiting());
    return () => clearTimeout(turn);
  }, [isNext]);

  const choose = (to: Purpose) => {
    setChosen(to);
    reset();
  };

  return (
    <Screen
      scroll
      gap="md"
      page={fault}
      title="Scan Medicine or Code"
      subtitle="Instant OTC vs Prescription Safety Gate"
      headerRight={<HeaderActions />}
    >
      <OfflineBanner
        offline={!online}
        message="You're offline. Clinical barcodes cannot be resolved locally; no patient identity is embedded in the code."
      />
      <Columns>
        <Column>
          {/* At the top, where the screen goes for it: a phone would else hide why nothing is being read. */}
          {!!fault && (
            <Card tone="danger" accessibilityRole="alert">
              <EmptyState
                emoji="⚠️"
                title="Could not resolve scan"
                description={fault}
                actionLabel="Scan again"
                onAction={reset}
                fill={false}
              />
            </Card>
          )}
          <PurposeCard purpose={purpose} offered={offered} onChoose={choose} />
          {purpose === 'drug_match' && (
            <Input label="Prescription ID" {...AS_TYPED} value={prescriptionId} onChangeText={setPrescriptionId} />
          )}
          <CodeCamera
            ref={shutter}
            types={isPackCheck ? [] : CODE_TYPES}
            onCode={handleCode}
            lockMs={1000}
            paused={lookup.isBusy || !!result || isDispensing}
            hasTorch
            caption={lookup.isBusy ? 'Analyzing medicine pack…' : captionOf(purpose)}
            denied="Camera permission is needed to scan medicine packs."
            otherWay="You can also check any medicine by typing its name or NAFDAC number below."
          >
            {isPackCheck && (
              <Button
                label={lookup.isBusy ? '📸 Scanning Pack…' : '📸 Scan Medicine Now'}
                disabled={lookup.isBusy}
                onPress={() => lookup.run('photo', () => photographPack(shutter.current), outcome)}
              />
            )}
            {lookup.isBusy && (
              <Later after={5_000}>
                <Button label="Don't wait: scan the next one" variant="outline" onPress={lookup.leave} />
              </Later>
            )}
          </CodeCamera>
        </Column>
        <Column>
          <Card gap="md">
            <Caption
              text={isPackCheck ? 'Or check medicine by name / NAFDAC number' : 'Manual / hardware scanner fallback'}
            />
            <Input
              label={FIELDS[purpose] ?? 'Presentation code'}
              {...AS_TYPED}
              value={typed}
              onChangeText={setTyped}
              onSubmitEditing={() => handleCode(typed)}
              submitBehavior="submit"
            />
            <Button
              label={isPackCheck ? 'Check' : 'Resolve'}
              loading={lookup.isBusy && !typed.trim()}
              disabled={!typed.trim() || !online || isDispensing}
              onPress={() => handleCode(typed)}
            />
          </Card>
        </Column>
      </Columns>
      {result && (
        <ResultSheet
          key={JSON.stringify(result)}
          {...{ result, role, facilityId }}
          onClose={() => setResult(undefined)}
        />
      )}
    </Screen>
  );
}

/** One that hangs shuts nobody out: the next code takes its place, and what it gives later opens nothing. */
function useLookup() {
  const { run, busy } = useAction();
  const [current, setCurrent] = useState({ turn: 0, of: '' });
  const latest = useRef(0);
  const isBusy = busy(current.turn);
  const begin = (of: string) => {
    latest.current += 1;
    setCurrent({ turn: latest.current, of });
    return latest.current;
  };
  return {
    isBusy,
    run: (of: string, send: () => Promise<ScanResult | undefined>, words: ActionWords<ScanResult | undefined>) => {
      // A code that is resolved twice counts as a replay.
      if (isBusy && current.of === of) return;
      const turn = begin(of);
      void run(turn, send, { ...words, isCurrent: () => latest.current === turn });
    },
    leave: () => void begin(''),
  };
}

function newsOf(found?: ScanResult): string | undefined {
  if (found?.kind === 'match') return 'Medicine pack matches the selected prescription';
  return found?.kind === 'claimed' ? `Claimed prescription (${found.code})` : undefined;
}

const CODE_TYPES: CodeType[] = ['qr', 'datamatrix', 'code128', 'ean13', 'ean8', 'upc_a', 'upc_e', 'code39'];

const AS_TYPED = { autoCapitalize: 'none', autoCorrect: false } as const;

const FIELDS: Partial<Record<Purpose, string>> = {
  smart_pack: 'Medicine name (e.g. Ciprotab 500, Coartem)',
  inventory: 'Product barcode',
  drug_match: 'Product barcode',
};

const captionOf = (purpose: Purpose) =>
  purpose === 'smart_pack' ? 'Center medicine box in frame' : `Scan ${PURPOSES[purpose].label.toLowerCase()}`;

/** A photo that fails is said in passing; only the check's own failure takes the error card. */
async function photographPack(shutter: Shutter | null): Promise<ScanResult | undefined> {
  const photo = await shutter?.takePhoto({ quality: 0.55, base64: true }).catch((failure: unknown) => {
    toast.error(getErrorMessage(failure, 'Could not capture photo from camera'));
    return null;
  });
  if (photo?.base64) return checkPack({ imageBase64: dataUrlOf(photo) }, photo.uri);
  if (photo !== null) toast.error('Point camera at the medicine box or enter the medicine name below.');
  return undefined;
}
