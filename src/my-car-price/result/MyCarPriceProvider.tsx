import { useEffect, useState, type ReactNode } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { deepComparison } from '@/core/utils';

import { startLookup, type LookupInputs } from './startLookup';
import { view_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { changeToPriceUnit, priceConverter } from '../prices';
import { dummyData, isForm, createUnknownCar } from '../records';
import type { MyCarPriceRecord } from '../types';

/**
 * Returns the inputs with all changes that are not empty. If nothing has changed, returns the same object, so that no
 * new lookup starts.
 */
function mergeInputs(inputs: LookupInputs, changes: Partial<MyCarPriceForm>): LookupInputs {
  const { licensePlate, userName, distance } = changes;
  const updatedInputs = {
    plate: licensePlate || inputs.plate,
    company: userName || inputs.company,
    mileage: distance ? String(distance).replaceAll(',', '') : inputs.mileage,
  };
  return deepComparison(updatedInputs, inputs) ? inputs : updatedInputs;
}

/** Logs that the result was opened. Private cars and cars of companies have different events. */
function sendViewEvent({ isPrivately }: MyCarPriceForm): void {
  const event = isPrivately
    ? view_events['viewMycarPriceResult개인 차량 시세 결과']
    : view_events['viewMycarPriceResult리스 또는 법인 시세 결과'];
  const { eventName, eventData } = event.payload;
  sendLogEvent({ braze: eventName }, { braze: { ...eventData } });
}

type Props = { form: MyCarPriceForm; children: ReactNode };

/**
 * Looks up the prices for one result screen, and provides them to its sections as `MyCarPriceContext`. Each new object
 * of `inputs` starts a lookup: when the screen gets a form, when the user corrects the mileage, or for another try.
 */
export function MyCarPriceProvider({ form, children }: Props) {
  const [inputs, setInputs] = useState<LookupInputs>({ plate: '', company: '', mileage: '' });
  /** The last lookup that has found no price, or has failed. */
  const [failedLookup, setFailedLookup] = useState<{ inputs: LookupInputs; reason: 'none' | 'failed' }>();
  const [appliedForm, setAppliedForm] = useState<MyCarPriceForm>();
  const [carGrades, setCarGrades] = useState<MyCarPriceRecord[]>([]);
  const [currentCar, setCurrentCar] = useState(dummyData[0]);

  /** Changes some inputs of the lookup. The effect below starts a lookup for each new object of `inputs`. */
  const fetchData = (changes: Partial<MyCarPriceForm>) =>
    setInputs((currentInputs) => {
      const updatedInputs = mergeInputs(currentInputs, changes);
      // If the lookup with the same inputs has failed, return a copy of them, so that another lookup starts.
      return updatedInputs === failedLookup?.inputs ? { ...updatedInputs } : updatedInputs;
    });

  if (form !== appliedForm) {
    setAppliedForm(form);
    if (isForm(form)) fetchData(form);
  }

  useEffect(() => {
    if (isForm(form)) sendViewEvent(form);
  }, [form]);

  useEffect(() => {
    const { plate, company, mileage } = inputs;
    const isEmpty = !plate && !company && !mileage;
    if (isEmpty) return;
    return startLookup(inputs, {
      onGrades: (grades) => {
        setCarGrades(grades);
        setCurrentCar(grades[0]!);
      },
      onNone: () => setFailedLookup({ inputs, reason: 'none' }),
      onFailure: () => setFailedLookup({ inputs, reason: 'failed' }),
    });
  }, [inputs]);

  const stateWithoutPrices = failedLookup?.inputs === inputs ? failedLookup.reason : 'loading';
  const priceState = carGrades.length > 0 ? 'known' : stateWithoutPrices;
  const hasNoPrices = priceState === 'none' || priceState === 'failed';
  const data = {
    carGrades,
    currentCar: hasNoPrices ? createUnknownCar(inputs.plate, inputs.mileage) : currentCar,
    setCurrentCar,
    priceConverter,
    changeToPriceUnit,
    fetchData,
    priceState,
    lookUpAgain: () => setInputs({ ...inputs }),
  } as const;
  return <MyCarPriceContext value={data}>{children}</MyCarPriceContext>;
}
