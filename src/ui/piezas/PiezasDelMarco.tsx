/*
 * Shows the side rail in three states, normal, blocked and open, along with two bubbles. The three
 * rails share their properties and one selected section, so choosing in any that responds marks it
 * in all.
 */
import { useState } from 'react';
import { IconAlert } from '../iconos/iconos';
import { Burbuja } from '../marco/Burbuja';
import { Riel } from '../marco/Riel';
import { SECCION_CONFIGURACION, SECCION_SUCURSALES, SECCIONES_DEL_MENU } from '../marco/secciones.datos';

/**
 * Counts by section id. A section without an entry gets undefined, not zero.
 */
const PENDIENTES: Record<string, number> = { fiado: 3, abastecimiento: 12 };
/**
 * Copies each section before adding its count, which leaves the shared menu data untouched.
 */
const MODULOS = SECCIONES_DEL_MENU.map((seccion) => ({ ...seccion, pendientes: PENDIENTES[seccion.id] }));
const PIE = [SECCION_SUCURSALES, { ...SECCION_CONFIGURACION, informa: true }];

export function PiezasDelMarco() {
  const [actual, setActual] = useState('pos');
  // Common to the three rails; each adds only what sets it apart, and the blocked one gets no way
  // to log out.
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
