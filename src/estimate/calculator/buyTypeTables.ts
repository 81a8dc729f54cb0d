/** Where the store keeps the conditions of each of the calculator's buy types. */
export const BUY_TYPES_ENG = { 0: 'advertise', 1: 'installment', 2: 'rent', 3: 'lease', 4: 'cash' } as const;

export const RENT_AGE_TYPE = { minimum: 21, standard: 26 } as const;
