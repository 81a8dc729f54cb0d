import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { isEmpty } from '@/core/utils';

import { BUY_TYPES_ENG, RENT_AGE_TYPE, type FinancedBuyType } from './buyTypeTables';
import type {
  BuyRequestPrepare,
  BuyTypeCondition,
  CalculatorCarOption,
  CarDurationTable,
  CashBenefitItem,
  InstallmentBenefitItem,
} from './types';

export type EstimateCalculatorState = {
  selectedCarBrand: string;
  selectedIdCarGrade: number;
  selectedCarPrice: number;
  /** For an imported car, this is the discount for buyers who finance it through its brand (`discount_jasa`). */
  selectedCarDiscount: number;
  /** The possible lengths of the contract in months. While they load, these are still the ones for the previous car. */
  selectedCarDuration: CarDurationTable | null;
  isSelectedCarDurationLoading: boolean;
  /** In the order in which the user has selected them. */
  selectedOptions: CalculatorCarOption[];
  cashBenefitList: CashBenefitItem[];
  installmentBenefiltList: InstallmentBenefitItem[];
  isImported: boolean;
  /** True if the selected instalment offer comes from the brand's own finance company (자사, "jasa"). */
  isJasa: boolean;
  totalOptionPrice: number;
  /** The selected conditions of a card instalment. The next three fields have those of the other buy types. */
  advertise: BuyTypeCondition;
  installment: BuyTypeCondition;
  lease: BuyTypeCondition;
  rent: Required<BuyTypeCondition>;
  /** True if `selectedCarDuration` could not be loaded. It is then unknown if the car can be rented or leased. */
  hasCarDurationFailed: boolean;
};

const DEFAULT_CONDITION = { duration: 48, prepaid: 30 };

const initialState: EstimateCalculatorState = {
  selectedCarBrand: '',
  selectedIdCarGrade: 0,
  selectedCarPrice: 0,
  selectedCarDiscount: 0,
  selectedCarDuration: null,
  isSelectedCarDurationLoading: false,
  selectedOptions: [],
  cashBenefitList: [],
  installmentBenefiltList: [],
  isImported: false,
  isJasa: false,
  totalOptionPrice: 0,
  advertise: DEFAULT_CONDITION,
  installment: DEFAULT_CONDITION,
  lease: DEFAULT_CONDITION,
  rent: { ...DEFAULT_CONDITION, age: RENT_AGE_TYPE.standard },
  hasCarDurationFailed: false,
};

type CarInfo = { carBrand: string; idCarGrade: number; price: number; discount: number; isImported: boolean };

type OptionSelection = {
  idCarGradeOption: number;
  isSelect: boolean;
  price: number;
  carGradeOption: CalculatorCarOption;
};

type ConditionChange = Partial<BuyTypeCondition> & { buyType: FinancedBuyType };

/**
 * The inputs of the estimate calculator: the car, its options and the conditions of the purchase. The next car that the
 * user opens begins with the same conditions.
 */
export const estimateCalculatorSlice = createSlice({
  name: 'EstimateCalculator',
  initialState,
  reducers: {
    handleCarDurationLoadAction: (state, _: PayloadAction<Pick<BuyRequestPrepare, 'id_cargrade'>>) => {
      state.isSelectedCarDurationLoading = true;
      state.hasCarDurationFailed = false;
    },
    handleCarDurationSuccessAction: (state, { payload }: PayloadAction<CarDurationTable>) => {
      state.selectedCarDuration = payload;
      state.isSelectedCarDurationLoading = false;
      state.hasCarDurationFailed = false;
    },
    /**
     * The durations of the car could not be loaded. The payload only has those of instalments, which are the
     * same for all cars.
     */
    handleCarDurationFailureAction: (state, { payload }: PayloadAction<CarDurationTable>) => {
      state.selectedCarDuration = payload;
      state.isSelectedCarDurationLoading = false;
      state.hasCarDurationFailed = true;
    },
    handleSetCarInfoAction: (state, { payload }: PayloadAction<CarInfo>) => {
      state.selectedCarBrand = payload.carBrand;
      state.selectedIdCarGrade = payload.idCarGrade;
      state.selectedCarPrice = payload.price;
      state.selectedCarDiscount = payload.discount;
      state.isImported = payload.isImported;
    },
    handleSelectOptionAction: (state, { payload }: PayloadAction<OptionSelection>) => {
      const { idCarGradeOption, isSelect, price, carGradeOption } = payload;
      const position = state.selectedOptions.findIndex(
        (option) => option.id_cargrade_option === idCarGradeOption,
      );
      if (isSelect && position < 0) {
        state.selectedOptions.push(carGradeOption);
        state.totalOptionPrice += price;
      } else if (!isSelect && position >= 0) {
        state.selectedOptions.splice(position, 1);
        state.totalOptionPrice -= price;
      }
    },
    handleBuyConditionAction: (state, { payload }: PayloadAction<ConditionChange>) => {
      const { buyType, duration, prepaid, age } = payload;
      const condition = state[BUY_TYPES_ENG[buyType]];
      if (duration) condition.duration = duration;
      if (prepaid !== undefined) condition.prepaid = prepaid;
      if (age) state.rent.age = age;
    },
    handleIsJasaSetAction: (state, { payload }: PayloadAction<boolean>) => {
      state.isJasa = payload;
    },
    initiateSelectedOptionsAction: (state) => {
      state.selectedOptions = [];
      state.totalOptionPrice = 0;
    },
    handleCashBenefitListAction: (state, { payload }: PayloadAction<CashBenefitItem[]>) => {
      state.cashBenefitList = payload;
    },
    handleInstallmentBenefitListAction: (state, { payload }: PayloadAction<InstallmentBenefitItem[]>) => {
      state.installmentBenefiltList = payload;
    },
    /** Restores the state of a calculator when the user returns to it from another one. */
    handleCalculatorReturnAction: (_, { payload }: PayloadAction<EstimateCalculatorState>) => payload,
  },
});

export const {
  handleCarDurationLoadAction,
  handleCarDurationSuccessAction,
  handleCarDurationFailureAction,
  handleSetCarInfoAction,
  handleSelectOptionAction,
  handleBuyConditionAction,
  handleIsJasaSetAction,
  initiateSelectedOptionsAction,
  handleCashBenefitListAction,
  handleInstallmentBenefitListAction,
  handleCalculatorReturnAction,
} = estimateCalculatorSlice.actions;

/** The price of the selected options, in won. Undefined if the server has not sent the price of one of them. */
export const getOptionPrice = ({ selectedOptions, totalOptionPrice }: EstimateCalculatorState) =>
  selectedOptions.some(({ price }) => isEmpty(price)) ? undefined : totalOptionPrice;

/** The price of the car with its options, after the discount. In won. */
export const getTotalPrice = (state: EstimateCalculatorState) =>
  state.selectedCarPrice + state.totalOptionPrice - state.selectedCarDiscount;

export const joinOptionIds = ({ selectedOptions }: EstimateCalculatorState) =>
  selectedOptions.map((option) => option.id_cargrade_option).join(',');
