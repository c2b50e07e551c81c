import { expect } from '../support'
