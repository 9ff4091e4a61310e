/** A supplier's bill as the server has read it, and as it goes into stock. */
import type { ImportedItem } from '@/core/api/endpoints/pos';
import { fieldsOf, listOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export interface Bill {
  supplier: string;
  invoiceRef: string;
  items: ParsedBillItem[];
}

/** What may be edited is held as typed, so that "12." can become "12.5". */
export interface ParsedBillItem {
  name: string;
  /** In packs. */
  quantity: string;
  packSize: string;
  wholesaleCost: string;
  sellingPrice: number;
  batchNumber?: string;
  expiryDate?: string;
}

export const NO_BILL: Bill = { supplier: '', invoiceRef: '', items: [] };

export function readBill(answer: unknown): Bill {
  const { supplierName, invoiceRef, invoiceNumber, items } = fieldsOf(answer);
  return {
    supplier: firstStr(supplierName) ?? '',
    invoiceRef: firstStr(invoiceRef, invoiceNumber) ?? '',
    items: listOf(items)
      .map(fieldsOf)
      .map((item) => ({
        name: firstStr(item.name) ?? '',
        quantity: firstStr(item.quantity) ?? '',
        packSize: firstStr(item.packSize) ?? '',
        wholesaleCost: firstStr(item.wholesaleCost) ?? '',
        sellingPrice: countOf(item.sellingPrice),
        batchNumber: firstStr(item.batchNumber)?.trim(),
        expiryDate: firstStr(item.expiryDate)?.trim(),
      })),
  };
}

/** Where a bill names no selling price. */
const MARK_UP = 1.25;

/** Lines without a name or a quantity are left out. Stock is counted in units, not in packs. */
export const importRowsOf = ({ supplier, invoiceRef, items }: Bill): ImportedItem[] =>
  items
    .filter(({ name, quantity }) => name.trim() && countOf(quantity) > 0)
    .map(({ name, quantity, sellingPrice, batchNumber, expiryDate, ...item }) => {
      const packSize = Math.max(1, countOf(item.packSize));
      const costPrice = countOf(item.wholesaleCost);
      return {
        name: name.trim(),
        quantity: Math.max(1, countOf(quantity)) * packSize,
        packSize,
        costPrice,
        price: sellingPrice || Math.round(costPrice * MARK_UP),
        supplier: supplier.trim() || undefined,
        invoiceRef: invoiceRef.trim() || undefined,
        batchNumber,
        expiryDate,
      };
    });

export const isUnreadable = (typed: string): boolean => typed.trim() !== '' && (finiteNumber(typed) ?? -1) < 0;

/** "1,200" would otherwise go into stock as costing nothing. */
export function faultOf(bill: Bill): string | false {
  if (bill.items.some((item) => [item.quantity, item.packSize, item.wholesaleCost].some(isUnreadable))) {
    return 'Enter quantities and costs as plain numbers';
  }
  return !importRowsOf(bill).length && 'Add at least one valid item to import';
}
