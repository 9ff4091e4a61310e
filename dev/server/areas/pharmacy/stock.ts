/*
 * Keeps the stock of pharmacies and other facilities under two sets of paths with the same
 * handlers. siteOf decides whose stock a request concerns. Reads go through shelves, which returns
 * copies with the days to expiry worked out, while changes go through itemOf or add to the stored
 * items.
 */
import { calendarDaysUntil } from '../../../../src/core/rules/days';
import { foundIn, type Area, type Asked, Refusal, signedIn } from '../../api';
import { stock, type StockItem, stockOf } from '../../records/stock';
import type { World } from '../../world';

/** A pharmacy names itself in the path; any other facility is the caller's own. */
const siteOf = (asked: Asked) => asked.param('id') || (signedIn(asked).user.facilityId ?? '');

const shelves = (asked: Asked, world: World) =>
  stockOf(world, siteOf(asked)).map((item) => ({ ...item, daysUntilExpiry: calendarDaysUntil(item.expiryDate) }));

const itemOf = (asked: Asked, world: World) =>
  foundIn(stockOf(world, siteOf(asked)), ({ itemId }) => itemId === asked.param('item'), 'Stock item');

/**
 * The request's fields replace the blank ones, but itemId and facilityId come last, so a request
 * can't choose its own id or site. New items go to the front of the list.
 */
function add(asked: Asked, world: World, item: Partial<StockItem>): void {
  const blank = { name: '', quantity: 0, unit: 'units', reorderLevel: 10 };
  stock(world).unshift({ ...blank, ...item, itemId: world.newId('item'), facilityId: siteOf(asked) });
}

const keeping = (at: string): Area => ({
  [`GET ${at}`]: shelves,
  // An item exactly at its reorder level already counts as low.
  [`GET ${at}/low-stock`]: (asked, world) => shelves(asked, world).filter((item) => item.quantity <= item.reorderLevel),
  // An item with no day count is taken as 91 days away, just outside the window, so it is left
  // out.
  [`GET ${at}/expiring`]: (asked, world) => shelves(asked, world).filter((item) => (item.daysUntilExpiry ?? 91) <= 90),
  [`POST ${at}/:item/adjust`]: (asked, world) => {
    const item = itemOf(asked, world);
    // A delta is preferred to a quantity, and either is added to the stock. With 12 held, -5
    // leaves 7, while -13 would leave -1 and is refused before the item changes.
    const quantity = item.quantity + Number(asked.body.delta ?? asked.body.quantity);
    if (quantity < 0) throw new Refusal(409, 'Insufficient stock');
    return Object.assign(item, { quantity });
  },
  [`POST ${at}/:item/restock`]: (asked, world) => {
    const item = itemOf(asked, world);
    // The sum comes last so that it replaces the quantity in the body: 20 held and 30 received
    // make 50, not 30. Other fields in the body overwrite those of the item.
    return Object.assign(item, asked.body, { quantity: item.quantity + Number(asked.body.quantity) });
  },
});

/** The stand-in can't read a photo or a PDF: each is this bill. */
const PICTURED = 'Amoxicillin 500 mg, 5, 100, 52\nZinc sulphate 20 mg, 10, 10, 30';

export const stockArea: Area = {
  ...keeping('/pharmacies/:id/inventory'),
  ...keeping('/facility-inventory'),
  'POST /facility-inventory': (asked, world) => add(asked, world, asked.body),
  'POST /pharmacies/:id/purchase-orders': ({ body }, world) => ({ ...body, purchaseOrderId: world.newId('po') }),
  'GET /pharmacies/:id/inventory/barcode/:code': (asked, world) =>
    foundIn(shelves(asked, world), ({ barcode }) => barcode === asked.param('code'), 'Product'),
  /** A pasted line is "name, packs, pack size, cost". */
  'POST /pharmacies/:id/inventory/parse-bill-of-supply': ({ body }) => ({
    supplierName: 'Lagos Medical Supplies',
    invoiceNumber: 'LMS-20418',
    items: (body.fileName === 'waybill.txt' ? String(body.notes) : PICTURED).split('\n').map((line) => {
      // "Amoxicillin 500 mg, 5, 100, 52" gives 5 packs of 100 at 52; Number ignores the spaces
      // after the commas. A comma inside the name would shift the numbers.
      const [name, ...numbers] = line.split(',');
      const [quantity, packSize, wholesaleCost] = numbers.map(Number);
      return { name, quantity, packSize, wholesaleCost };
    }),
  }),
  'POST /pos/inventory/bulk-import': (asked, world) => {
    for (const row of asked.body.items as StockItem[]) {
      // Stock is searched again for each row, so a new name that appears twice with 10 units ends
      // as one item of 20. Names must match exactly.
      const known = stockOf(world, siteOf(asked)).find(({ name }) => name === row.name);
      if (known) known.quantity += row.quantity;
      else add(asked, world, row);
    }
  },
};
