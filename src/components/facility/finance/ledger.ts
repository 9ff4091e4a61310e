/** The ledger of add-on billing. A figure that is no number has not loaded: it is never a zero. */
import { accountingApi } from '@/core/api/endpoints/backOffice';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';
import { currency } from '@/core/rules/money';
import { formatDate, writerOf } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';

export const INVOICE_LIMIT = 50;

export const amountText = (amount?: number): string => (amount === undefined ? '—' : currency(amount));

export type AccountingOverview = NonNullable<Awaited<ReturnType<typeof loadOverview>>>;

export async function loadOverview() {
  const overview = await accountingApi.overview();
  if (!isRecord(overview)) return null;
  return {
    revenue: figureOf(overview.totalRevenue),
    paid: figureOf(overview.totalPaid),
    outstanding: figureOf(overview.totalOutstanding),
    thisMonth: figureOf(overview.thisMonthBilled),
    invoices: figureOf(overview.invoiceCount),
    overdue: figureOf(overview.overdueCount),
    configs: figureOf(overview.activeBillingConfigs),
  };
}

export function billingPeriodLabel({ billingPeriod, billingMonth, billingYear }: Loose): string {
  const month = figureOf(fieldsOf(billingPeriod).month, billingMonth) ?? 0;
  const year = figureOf(fieldsOf(billingPeriod).year, billingYear);
  if (year === undefined) return 'Billing period not recorded';
  if (month < 1 || month > 12) return String(year);
  return `${writeMonth(new Date(2000, month - 1))} ${year}`;
}

const writeMonth = writerOf({ month: 'long' });

export type AddonInvoice = Awaited<ReturnType<typeof loadInvoices>>[number];

export const loadInvoices = async () =>
  rowsOf(await accountingApi.invoices({ limit: INVOICE_LIMIT }), (invoice, place) => {
    const label = wordOf(invoice.invoiceNumber, invoice.recordIdentifier, invoice.invoiceId, invoice.id);
    return {
      id: label || `invoice-${place}`,
      facility: wordOf(invoice.facilityName, invoice.facilityId, 'Facility not recorded'),
      caption: dots(billingPeriodLabel(invoice), label),
      total: figureOf(invoice.total),
      status: wordOf(invoice.status, 'draft').toLowerCase(),
      dunningState: wordOf(invoice.dunningState).toLowerCase(),
      lines: rowsOf(invoice.lineItems, ({ addonId, chargeAmount }) => ({
        name: titleCase(wordOf(addonId)) || 'Line item',
        amount: figureOf(chargeAmount),
      })),
      due: invoice.dueDate ? formatCalendarDay(invoice.dueDate) : '',
      paidAt: timeOf(invoice.paidAt),
      createdAt: timeOf(invoice.createdAt),
    };
  });

export type BillingSignal = Awaited<ReturnType<typeof loadSignals>>[number];

export const loadSignals = async () =>
  rowsOf(await accountingApi.anomalies(), (signal, place) => ({
    id: wordOf(signal.id, `signal-${place}`),
    title: titleCase(wordOf(signal.type, 'Signal')),
    date: formatDate(signal.date) || wordOf(signal.date),
    risk: wordOf(signal.risk),
    description: wordOf(signal.description),
    status: titleCase(wordOf(signal.status)),
  }));
