import { useState } from 'react';

import { facilityWalletApi } from '@/core/api/endpoints/facilityWallet';
import { fieldsOf } from '@/core/base/readers';
import { wordOf } from '@/core/rules/answers';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { naira } from '@/core/rules/money';
import { NOT_WHOLE_NAIRA, readNaira, UNREADABLE, valueOf } from '@/core/rules/typed';
import { openBrowserSession } from '@/platform/inAppBrowser';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import type { ToastOptions } from '@/ui/toast';

import { formatWalletAmount, readWallet } from './wallet';

const TOP_UP_PRESETS = [10_000, 25_000, 50_000, 100_000].map((amount) => ({
  value: String(amount),
  label: naira(amount),
}));
const TOP_UP_RETURN_URL = 'quenmara-pro://facility/wallet';
const LEAST = 100;
const MOST = 500_000;
const NOT_STARTED = 'Could not start the payment';

interface TopUpSheetProps {
  visible: boolean;
  facilityId: string;
  refresh: () => Promise<void>;
  onClose: () => void;
}

export function TopUpSheet({ visible, facilityId, refresh, onClose }: TopUpSheetProps) {
  const { fields, bind, reset } = useFields({ preset: '25000', custom: '' });
  const { run, busy } = useAction();
  // The payment goes on at the provider's page, which may stay open in another tab.
  const [isAtProvider, setAtProvider] = useState(false);
  const typed = readNaira(fields.custom || fields.preset);
  const amount = valueOf(typed) ?? 0;

  const pay = () =>
    run(
      'pay',
      () => topUp(facilityId, amount, () => (setAtProvider(true), onClose())).finally(() => setAtProvider(false)),
      {
        check: () =>
          typed === UNREADABLE
            ? NOT_WHOLE_NAIRA
            : (amount < LEAST || amount > MOST) && `Enter an amount between ${naira(LEAST)} and ${naira(MOST)}`,
        ok: (outcome) => outcome,
        fail: NOT_STARTED,
        then: (outcome) => outcome && refresh(),
      },
    );

  return (
    <Sheet visible={visible} title="Fund facility wallet" locked={busy() && !isAtProvider} onClose={onClose}>
      <Stack>
        <Text muted>Keep a float so add-on invoices settle automatically instead of falling into dunning.</Text>
        <Choices
          label="Amount"
          hideLabel
          options={TOP_UP_PRESETS}
          value={fields.custom ? null : fields.preset}
          onChange={(preset: string) => reset({ preset })}
        />
        <Input label="Custom amount (₦)" keyboardType="number-pad" {...bind('custom')} />
        <Button label="Continue to payment" size="lg" loading={busy()} onPress={pay} />
        <Caption
          center
          tone="warning"
          text={isAtProvider && "The last payment isn't over yet. Its page may still be open in another tab."}
        />
        <Caption center text="Secured by Paystack · Cards, Transfer, USSD & QR" />
        <Caption center text={`Min ${naira(LEAST)} · Max ${naira(MOST)}`} />
      </Stack>
    </Sheet>
  );
}

/** Pays at the provider's page and asks the server how that ended. Gives what to tell, nothing for who cancelled. */
async function topUp(facilityId: string, amount: number, onStarted: () => void): Promise<ToastOptions | null> {
  const funding = fieldsOf(await facilityWalletApi.fund(facilityId, amount));
  const page = wordOf(funding.authorizationUrl);
  if (!isSafeExternalHttpUrl(page)) throw new Error(NOT_STARTED);
  onStarted();
  if ((await openBrowserSession(page, TOP_UP_RETURN_URL)) === 'cancelled') return null;

  const verified = await facilityWalletApi.verifyFunding(facilityId, wordOf(funding.txRef)).catch(() => undefined);
  if (fieldsOf(verified).status !== 'successful') {
    return { message: 'Payment is processing. The balance will update shortly.', variant: 'info' };
  }
  const wallet = readWallet(verified);
  haptic.success();
  return {
    message: `Wallet funded — balance ${formatWalletAmount(wallet.balance, wallet.currency)}`,
    variant: 'success',
  };
}
