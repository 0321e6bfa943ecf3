/*
 * Shows the navigation rail in three states at once, normal, blocked and open, with two speech
 * bubbles beside it. The menu entries are prepared once at load by joining each section with its
 * icon and its pending count, and all three rails receive the same ones.
 */
import { useState } from 'react';
import {
  SECCION_CONFIGURACION,
  SECCION_SUCURSALES,
  SECCIONES_DEL_MENU,
  type Seccion,
} from '../../reglas/configuracion/secciones.ts';
import { IconAlert } from '../componentes/iconos/iconos.ts';
import { Burbuja } from '../marco/Burbuja.tsx';
import { ICONOS_DE_SECCION } from '../marco/iconosDeSeccion.datos.ts';
import { Riel } from '../marco/Riel.tsx';

/**
 * Keyed by section id. A section that isn't listed gets undefined, not 0. The 12 is repeated by
 * hand in the first bubble's text.
 */
const PENDIENTES: Record<string, number> = { fiado: 3, abastecimiento: 12 };
const conIcono = (seccion: Seccion) => ({
  ...seccion,
  icon: ICONOS_DE_SECCION[seccion.id],
  pendientes: PENDIENTES[seccion.id],
});
const MODULOS = SECCIONES_DEL_MENU.map(conIcono);
const PIE = [conIcono(SECCION_SUCURSALES), { ...conIcono(SECCION_CONFIGURACION), informa: true }];

export function ComponentesDelMarco() {
  const [actual, setActual] = useState('pos');
  // Shared by the three rails, so choosing a section in one marks it in all of them. The blocked
  // one gets no alCerrarSesion.
  const comun = {
    actual,
    alElegir: setActual,
    modulos: MODULOS,
    pie: PIE,
    negocio: 'Abarrotes La Esquina',
    usuario: 'Lupita Morales',
    caja: 'Caja abierta desde 08:05',
  };
  return (
    <section className="card pz-panel">
      <h3>Riel y menú</h3>
      <div className="pz-rieles">
        <Riel {...comun} alCerrarSesion={() => {}} />
        <Riel {...comun} bloqueado />
        <Riel {...comun} abierto alCerrarSesion={() => {}} />
      </div>
      <div className="pz-burbujas">
        <Burbuja altura={30} titulo="Abastecimiento" texto="Tienes 12 pendientes por revisar" />
        <Burbuja
          altura={110}
          titulo="Ponte al corriente"
          texto="Apunta lo que vendiste antes de usar Tarvi."
          alTocar={() => {}}
        />
      </div>
      <p className="pz-fila">
        <IconAlert size={17} /> El del medio está bloqueado: hay un cobro a medias.
      </p>
    </section>
  );
}
