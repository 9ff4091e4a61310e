/** What lies on each facility's shelves. */
import { FACILITIES } from '../people';
import { kept, type World } from '../world';
import { dayIn } from './when';

export interface StockItem {
  itemId: string;
  facilityId: string;
  name: string;
  quantity: number;
  unit: string;
  /**
   * Every seeded item has 50 here, so the 36 artemether-lumefantrine tablets start out below their
   * level.
   */
  reorderLevel: number;
  price?: number;
  costPrice?: number;
  sku?: string;
  barcode?: string;
  batchNumber?: string;
  supplier?: string;
  expiryDate?: string;
  /** "OTC", "POM" or "CONTROLLED". */
  schedule?: string;
}

/**
 * The days left become an expiry date when the stock is built, so seeded items don't go out of
 * date as time passes. Supplies have no schedule.
 */
type Row = [name: string, quantity: number, unit: string, price: number, daysLeft: number, schedule?: string];

const MEDICINES: Row[] = [
  ['Amlodipine 10 mg', 420, 'tablets', 60, 540, 'POM'],
  ['Metformin 500 mg', 900, 'tablets', 35, 410, 'POM'],
  ['Artemether-lumefantrine 80/480 mg', 36, 'tablets', 450, 52, 'OTC'],
  ['Paracetamol 500 mg', 2400, 'tablets', 15, 700, 'OTC'],
  ['Tramadol 50 mg', 120, 'capsules', 120, 300, 'CONTROLLED'],
  ['Omeprazole 20 mg', 280, 'capsules', 80, 21, 'POM'],
  ['Amoxicillin 500 mg', 42, 'capsules', 70, 260, 'POM'],
  ['Salbutamol inhaler', 64, 'inhalers', 3800, 380, 'POM'],
  ['Oral rehydration salts', 150, 'sachets', 200, 620, 'OTC'],
];

const SUPPLIES: Row[] = [
  ['Examination gloves (M)', 85, 'boxes', 4500, 900],
  ['Alcohol swabs', 12, 'boxes', 1800, 75],
];

/**
 * Shelves may share rows, as each row is turned into a new item for each facility. A changed
 * quantity in one place leaves the others alone.
 */
const SHELVES: [facilityId: string, rows: Row[]][] = [
  [FACILITIES.pharmacy.id, MEDICINES],
  [FACILITIES.store.id, MEDICINES.filter(([, , , , , schedule]) => schedule === 'OTC')],
  [
    FACILITIES.laboratory.id,
    [['Malaria RDT Cassette (25s)', 18, 'kits', 9500, 28], ['EDTA sample tubes', 600, 'tubes', 90, 450], ...SUPPLIES],
  ],
  [FACILITIES.imaging.id, [['Ultrasound gel 5 L', 55, 'bottles', 12_000, 500], ...SUPPLIES]],
  [FACILITIES.hospital.id, SUPPLIES],
];

/** A real EAN-13 of the nth product on a shelf, so that a scanner can read it. */
export function barcodeOf(number: number): string {
  // Twelve digits, as long as the number has at most three.
  const digits = `615110000${String(number).padStart(3, '0')}`;
  // Digits weigh 1 and 3 in turn from the left. For product 1, 615110000001 gives 6+3+5+3+1+3 =
  // 21.
  const sum = [...digits].reduce((total, digit, place) => total + Number(digit) * (place % 2 ? 3 : 1), 0);
  // The check digit lifts the sum to a multiple of ten: 21 needs 9. Product 4 sums to 30, where
  // the outer remainder turns 10 into 0.
  return `${digits}${(10 - (sum % 10)) % 10}`;
}

/**
 * Sku, batch and barcode follow the place on the shelf, so they repeat between facilities: look a
 * barcode up within one facility. Amlodipine, first at the pharmacy, is AML-101 and costs 45
 * against a price of 60.
 */
export const stock = kept(() =>
  SHELVES.flatMap(([facilityId, rows]) =>
    rows.map(([name, quantity, unit, price, daysLeft, schedule], place): StockItem => ({
      itemId: `item-${facilityId}-${place + 1}`,
      facilityId,
      name,
      quantity,
      unit,
      price,
      schedule,
      reorderLevel: 50,
      costPrice: Math.round(price * 0.75),
      sku: `${name.slice(0, 3).toUpperCase()}-${101 + place}`,
      barcode: barcodeOf(place + 1),
      batchNumber: `B26${String(40 + place)}`,
      supplier: 'Lagos Medical Supplies',
      expiryDate: dayIn(daysLeft),
    })),
  ),
);

/**
 * A new list of the same items: changing an item changes the stock, adding to the list does not.
 */
export const stockOf = (world: World, facilityId: unknown): StockItem[] =>
  stock(world).filter((item) => item.facilityId === facilityId);

/** A prescriber writes "Amlodipine" where the shelf says "Amlodipine 10 mg". */
export function isSameMedicine(one: string, other: string): boolean {
  // Only the first word counts, cut at a space, slash or hyphen, so strength plays no part:
  // "Artemether-lumefantrine 80/480 mg" becomes "artemether".
  const [first, second] = [one, other].map((name) => name.toLowerCase().split(/[\s/-]/)[0]);
  return first === second;
}
