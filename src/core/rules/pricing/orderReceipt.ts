/*
 * Builds the receipt rows of a settled order and cuts the order down to what its patient may see.
 * The receipt is made first, from an order that has no rows yet, and carries the platform's margin
 * as its own row when that margin is charged on top. The public version then folds the same margin
 * into the goods' subtotal and drops the row, so both views lead to the same total. The margin
 * row's code and the helper that tells how much margin lies on top are shared by the two steps,
 * which keeps them in agreement.
 */
import type { CollectionMode, FeeModel } from './commercialTerms';
import { round2 } from '../numbers';
import type { CommercialBreakdownLine } from './orderLines';

export interface ReceiptLine {
  code: string;
  label: string;
  /** Negative for a deduction. */
  amount: number;
  taxable?: boolean;
  vatRatePercent?: number;
}

/** What a patient may see of an order's money. */
export interface PublicCommercialBreakdown {
  currency: 'NGN';
  merchandiseSubtotal: number;
  orderDiscount: number;
  netMerchandiseSubtotal: number;
  patientMerchandiseTotal: number;
  deliveryFee: number;
  deliveryVatAmount: number;
  serviceCharge: number;
  vatRatePercent: number;
  taxableSubtotal: number;
  exemptSubtotal: number;
  goodsVatAmount: number;
  serviceChargeVatAmount: number;
  vatAmount: number;
  payLaterFeeNgn?: number;
  payLaterFeeLabel?: string;
  payLaterFeeWaived?: boolean;
  upfrontDiscountNgn?: number;
  upfrontDiscountLabel?: string;
  total: number;
  receiptLines: ReceiptLine[];
}

export interface CommercialOrderBreakdown extends PublicCommercialBreakdown {
  origin: string;
  isPrescription: boolean;
  /** The rate that the platform's margin comes to over the whole order. */
  marginRatePercent: number;
  ePrescriptionMarginPercent: number;
  generalRatePercent: number;
  quenmaraMarginAmount: number;
  collectionMode: CollectionMode;
  feeModel: FeeModel;
  pharmacyMerchandiseProceeds: number;
  netFacilityProceeds: number;
  netQuenmaraProceeds: number;
  lines: CommercialBreakdownLine[];
}

/** A receipt that adds up its lines takes either the kinds of VAT or their total. */
export function receiptOf(order: Omit<CommercialOrderBreakdown, 'receiptLines'>): ReceiptLine[] {
  // An order without a deferred fee or upfront discount counts as 0 and not waived, which keeps
  // both rows hidden.
  const { vatRatePercent, payLaterFeeNgn = 0, payLaterFeeWaived = false, upfrontDiscountNgn = 0 } = order;
  // One flag for the goods as a whole: a single taxable naira marks the subtotal and margin rows
  // taxable, even if other goods are exempt.
  const taxable = order.taxableSubtotal > 0;
  const vat = (code: string, of: string, amount: number): ReceiptLine => ({
    code,
    label: `Nigeria VAT${of} (${vatRatePercent}%)`,
    amount,
    vatRatePercent,
  });
  // The order of this table is the order on the receipt. Deductions are negated here because the
  // breakdown holds them as positive amounts. A waived fee keeps its row at whatever amount is
  // left, usually 0, so the waiver stays visible. The subtotal, VAT total and final total appear
  // even at 0.
  const rows: [isShown: boolean, line: ReceiptLine][] = [
    [true, { code: 'MERCHANDISE_SUBTOTAL', label: 'Items Subtotal', amount: order.merchandiseSubtotal, taxable }],
    [order.orderDiscount > 0, { code: 'ORDER_DISCOUNT', label: 'Discount', amount: -order.orderDiscount }],
    [
      marginOnTop(order) > 0,
      { code: MARGIN_LINE, label: 'Prescription Fulfilment Margin', amount: marginOnTop(order), taxable },
    ],
    [
      order.deliveryFee > 0,
      {
        code: 'DELIVERY_FEE',
        label: 'Delivery Fee',
        amount: order.deliveryFee,
        taxable: order.deliveryVatAmount > 0,
      },
    ],
    [
      order.serviceCharge > 0,
      { code: 'SERVICE_CHARGE', label: 'Quenmara Service Charge', amount: order.serviceCharge, taxable: true },
    ],
    [order.goodsVatAmount > 0, vat('GOODS_VAT', ' on Taxable Goods', order.goodsVatAmount)],
    [order.serviceChargeVatAmount > 0, vat('SERVICE_CHARGE_VAT', ' on Service Charge', order.serviceChargeVatAmount)],
    [order.deliveryVatAmount > 0, vat('DELIVERY_VAT', ' on Delivery', order.deliveryVatAmount)],
    [true, vat('VAT_TOTAL', '', order.vatAmount)],
    [
      upfrontDiscountNgn > 0,
      { code: 'UPFRONT_PAYMENT_DISCOUNT', label: order.upfrontDiscountLabel ?? '', amount: -upfrontDiscountNgn },
    ],
    [
      payLaterFeeNgn > 0 || payLaterFeeWaived,
      {
        code: 'DEFERRED_BILLING_FEE',
        label: `${order.payLaterFeeLabel}${payLaterFeeWaived ? ' (Waived)' : ''}`,
        amount: payLaterFeeNgn,
      },
    ],
    [true, { code: 'TOTAL', label: 'Total Payable', amount: order.total }],
  ];
  // Hidden rows map to an empty array, so flatMap drops them without disturbing the order of the
  // rest.
  return rows.flatMap(([isShown, line]) => (isShown ? [line] : []));
}

/**
 * Both the row's creation and its removal from the public receipt go by this code; a literal in
 * either place could let the margin slip through to the patient.
 */
const MARGIN_LINE = 'QUENMARA_MARGIN';

/**
 * Under any other collection mode the margin isn't an extra charge to the patient, so it counts as
 * 0: no margin row appears, and the public subtotal equals the internal one.
 */
const marginOnTop = ({ collectionMode, quenmaraMarginAmount }: Omit<CommercialOrderBreakdown, 'receiptLines'>) =>
  collectionMode === 'markup_on_top' ? quenmaraMarginAmount : 0;

/** The order as its patient sees it: the platform's margin is part of the goods' prices, and the sums still agree. */
export function sanitizePublicCommercialBreakdown(order: CommercialOrderBreakdown): PublicCommercialBreakdown {
  // With goods of 1000, a margin of 50 on top and a discount of 100, the patient sees 1050 less
  // 100, which matches a patient merchandise total of 950. The field and the receipt row must both
  // take this value.
  const merchandiseSubtotal = round2(order.merchandiseSubtotal + marginOnTop(order));
  // Tested against undefined further down, not for truth, so a fee of 0 that was waived still
  // reaches the patient along with its label.
  const { payLaterFeeNgn, payLaterFeeLabel, payLaterFeeWaived, upfrontDiscountNgn, upfrontDiscountLabel } = order;
  // Fields are named one by one because spreading the order would also hand over its margin,
  // proceeds and priced lines.
  return {
    currency: order.currency,
    merchandiseSubtotal,
    orderDiscount: order.orderDiscount,
    netMerchandiseSubtotal: order.patientMerchandiseTotal,
    patientMerchandiseTotal: order.patientMerchandiseTotal,
    deliveryFee: order.deliveryFee,
    deliveryVatAmount: order.deliveryVatAmount,
    serviceCharge: order.serviceCharge,
    vatRatePercent: order.vatRatePercent,
    taxableSubtotal: order.taxableSubtotal,
    exemptSubtotal: order.exemptSubtotal,
    goodsVatAmount: order.goodsVatAmount,
    serviceChargeVatAmount: order.serviceChargeVatAmount,
    vatAmount: order.vatAmount,
    ...(payLaterFeeNgn !== undefined && { payLaterFeeNgn, payLaterFeeLabel, payLaterFeeWaived }),
    ...(upfrontDiscountNgn !== undefined && { upfrontDiscountNgn, upfrontDiscountLabel }),
    total: order.total,
    receiptLines: order.receiptLines
      .filter((line) => line.code !== MARGIN_LINE)
      .map((line) => (line.code === 'MERCHANDISE_SUBTOTAL' ? { ...line, amount: merchandiseSubtotal } : { ...line })),
  };
}
