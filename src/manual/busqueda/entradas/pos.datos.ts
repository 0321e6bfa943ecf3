import { pasoClic, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

export const ENTRADAS_DE_PUNTO_DE_VENTA = deSeccion('pos', [
  {
    id: 'pos-devolucion',
    tipo: 'accion',
    titulo: 'Devolución de un cliente',
    k: 'regresar producto reembolso cambio ticket devolver dinero',
    pasos: [pasoClic('pos-devolucion', 'Devolución')],
    destino: { accion: 'devolucion' },
    permiso: 'devoluciones',
  },
  {
    id: 'pos-faltante',
    tipo: 'accion',
    titulo: 'Anotar un faltante',
    k: 'me pidieron no tenia encargo apuntar',
    pasos: [pasoClic('pos-faltante', 'Anotar faltante')],
  },
  {
    id: 'pos-fijos',
    tipo: 'accion',
    titulo: 'Accesos rápidos de la caja',
    k: 'favoritos fijos botones productos sin codigo',
    pasos: [pasoClic('pos-fijos', 'Accesos rápidos')],
  },
  {
    id: 'pos-cajon',
    tipo: 'accion',
    titulo: 'Abrir el cajón de dinero',
    k: 'cajon gaveta abrir sin venta cambio',
    pasos: [pasoSenalar('pos-cajon', 'Abrir cajón')],
    falta:
      '«Abrir cajón» sale en la caja cuando hay un cajón de dinero conectado a esta computadora (Configuración › Aparatos).',
  },
  {
    id: 'pos-espera',
    tipo: 'accion',
    titulo: 'Ticket en espera',
    k: 'apartar ticket otro cliente retomar pausar',
    pasos: [pasoSenalar('pos-espera', 'En espera')],
    falta: '«En espera» sale arriba del ticket cuando el ticket tiene productos.',
  },
  {
    id: 'pos-imprimir',
    tipo: 'accion',
    titulo: 'Imprimir el último ticket',
    k: 'ticketera impresora comprobante',
    pasos: [pasoSenalar('pos-imprimir', 'Imprimir ticket')],
    falta: '«Imprimir ticket» sale con una ticketera conectada, después de cobrar y con el ticket vacío.',
  },
]);
