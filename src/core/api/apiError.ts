export const API_ERRORS = {
  ERROR_422_UNPROCESSABLE_ENTITY_REQUIRED: {
    status: 422,
    code: 'Unprocessable_entity',
    message: 'Check required params',
  },
  ERROR_422_UNPROCESSABLE_ENTITY_TYPE_ERROR: {
    status: 422,
    code: 'Unprocessable_entity',
    message: 'Type error',
  },
  ERROR_401_UNAUTHORIZED: { status: 401, code: 'Unauthorized', message: 'Unauthorized user' },
} as const;

type ApiErrorEntry = (typeof API_ERRORS)[keyof typeof API_ERRORS];

/** Thrown if the input for a request is incomplete or has the wrong types. The request is then not sent. */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly status: number;
  readonly code: string;

  constructor({ status, code, message }: ApiErrorEntry) {
    super(message);
    this.status = status;
    this.code = code;
  }
}
