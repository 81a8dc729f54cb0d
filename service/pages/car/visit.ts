import type { Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';

/** Who looks at which car, and where it would be registered. */
export type Visit = {
  request: ServiceRequest;
  car: Car;
  isMember: boolean;
  isBookmarked: boolean;
  city: string;
  /** Empty where only the city is known. */
  district: string;
};
