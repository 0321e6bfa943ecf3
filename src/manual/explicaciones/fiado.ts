import {
  alumbrarEn,
  campoEnVentana,
  clicEn,
  datoDeResumen,
  entradaDeCampo,
  escribirEn,
  pasoCerrarSinGuardar,
  pieza,
  siSePuede,
} from '../../tutoriales/pasos/armar.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

const NUEVO = '[data-guia=fiado-nuevo]';
const BUSCADOR = '[aria-label="Buscar cliente por nombre o teléfono"]';

export const TEMA_FIADO: TemaDelManual = {
  id: 'fiado',
  titulo: 'Fiado',
  desc: 'La libreta: clientes, abonos y cobranza',
  tutoriales: [
    crearExplicacion(
      'cliente',
      'Agregar un cliente a la libreta',
      'fiado',
      'cliente nuevo agregar libreta fiado',
      siSePuede(NUEVO, 'cliente-nuevo', [
        {
          di: 'Arriba de la libreta, toco Cliente nuevo.',
          foco: NUEVO,
          durante: [clicEn('toco', NUEVO)],
        },
        {
          di: 'Escribo su nombre, o como le dices: Doña Lupe. Si hay otra que se llame igual, pon algo que la distinga: la de la esquina.',
          foco: [campoEnVentana('Nombre o apodo'), campoEnVentana('Referencia')],
          durante: [
            escribirEn('doña', entradaDeCampo('Nombre o apodo'), 'Doña Lupe'),
            escribirEn('la de la esquina', entradaDeCampo('Referencia'), 'La de la esquina'),
          ],
        },
        {
          di: 'Su WhatsApp sirve para recordarle lo que debe. Y el límite es hasta cuánto le fías: pongo trescientos pesos.',
          foco: [campoEnVentana('Teléfono'), campoEnVentana('Límite de fiado')],
          durante: [
            escribirEn('WhatsApp', entradaDeCampo('Teléfono'), '5512345678'),
            escribirEn('trescientos', entradaDeCampo('Límite de fiado'), '300'),
          ],
        },
        pasoCerrarSinGuardar(),
      ]),
    ),
    crearExplicacion(
      'buscar-cliente',
      'Buscar a un cliente',
      'fiado',
      'encontrar busco nombre telefono quien cuenta libreta',
      [
        {
          si: pieza('.ficha-nombre'),
          marca: 'busqueda',
          deshaz: [{ escribe: BUSCADOR, valor: '' }],
          di: 'Escribo aquí el principio de su nombre, o unos números de su teléfono. Quedan solo los que se parecen, también los que ya no deben.',
          foco: BUSCADOR,
          durante: [
            escribirEn('escribo', BUSCADOR, { de: pieza('.ficha-nombre') }),
            alumbrarEn('quedan solo', pieza('.fiado-clientes', undefined, { opcional: true })),
          ],
        },
        {
          cuando: 'busqueda',
          limpia: 'busqueda',
          di: 'Para ver a todos otra vez, lo borro. La tecla Escape hace lo mismo.',
          foco: BUSCADOR,
          durante: [{ en: 'borro', escribe: BUSCADOR, valor: '' }],
        },
      ],
    ),
    crearExplicacion(
      'cifras-fiado',
      'Qué es «vencido» y «requieren atención»',
      'fiado',
      'vencido atencion por cobrar atrasado cuanto me deben total',
      [
        {
          di: 'Por cobrar es todo lo que te deben. Vencido es la parte que ya pasó de su fecha, o que lleva muchos días sin que abonen.',
          foco: datoDeResumen('Por cobrar'),
          durante: [alumbrarEn('vencido', datoDeResumen('Vencido'))],
        },
        {
          di: 'Luego, lo que te abonaron este mes. Y Requieren atención son los que se pasaron de su límite o van atrasados: cóbrales primero.',
          foco: datoDeResumen('Abonos este mes'),
          durante: [alumbrarEn('requieren', datoDeResumen('Requieren atención'))],
        },
      ],
    ),
  ],
};
